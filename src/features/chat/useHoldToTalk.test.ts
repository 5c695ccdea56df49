import { beforeEach, expect, test, vi } from 'vitest'
import { type Recording, type RecordingHands, startRecording } from '@/platform/device/recorder'
import { notice } from '@/platform/messages'
import { useHoldToTalk } from './useHoldToTalk'

/** The phone's answer to whether the app may record. */
let mayRecord: Promise<boolean>
vi.mock('./rights', () => ({ mayRecord: () => mayRecord }))
vi.mock('@/platform/device/recorder')

/** A microphone that opens when the test says so, and hands over as much as was recorded. */
let microphone: RecordingHands & { openedAt: number; isDropped: boolean }

const open = () => {
  microphone.openedAt = Date.now()
  microphone.onStart?.()
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(startRecording)
    .mockReset()
    .mockImplementation((hands) => {
      const own = Object.assign(microphone, hands, { openedAt: 0, isDropped: false })
      return {
        stop: () => own.onStop?.({ duration: Date.now() - own.openedAt } as Recording),
        drop: () => (own.isDropped = true),
      }
    })
  microphone = { openedAt: 0, isDropped: false }
  mayRecord = Promise.resolve(true)
})

async function hold() {
  const sent: number[] = []
  const talk = useHoldToTalk(({ duration }) => sent.push(duration))
  await talk.voiceBegin(700)
  return { talk, sent }
}

test('the last word after the finger is lifted counts', async () => {
  const { talk, sent } = await hold()
  open()
  expect(talk.buttonText).toBe('松开 结束')
  vi.advanceTimersByTime(3000)
  talk.voiceEnd()
  expect([talk.buttonText, talk.recording]).toEqual(['按住 说话', true])
  vi.advanceTimersByTime(800)
  expect([sent, talk.recording]).toEqual([[3800], false])
})

test('the finger moved up takes it back, moved down again it revives', async () => {
  const { talk, sent } = await hold()
  open()
  vi.advanceTimersByTime(2000)
  talk.voiceMove(600)
  expect([talk.willStop, talk.cancelHint]).toEqual([true, '松开手指 取消发送'])
  talk.voiceMove(690)
  expect([talk.willStop, talk.cancelHint]).toEqual([false, '手指上滑 取消发送'])
  talk.voiceMove(600)
  talk.voiceEnd()
  vi.advanceTimersByTime(800)
  expect([sent, microphone.isDropped, talk.recording]).toEqual([[], true, false])
})

test('a finger that is lifted before the microphone is open leaves nothing running', async () => {
  const { talk, sent } = await hold()
  talk.voiceEnd()
  expect([microphone.isDropped, talk.recording, sent]).toEqual([true, false, []])
})

test('a finger that is back before the phone has allowed the microphone begins one recording', async () => {
  let allow = (_: boolean) => {}
  mayRecord = new Promise((resolve) => {
    allow = resolve
  })
  const talk = useHoldToTalk(() => {})
  const presses = [talk.voiceBegin(700)]
  talk.voiceEnd()
  presses.push(talk.voiceBegin(700))
  allow(true)
  await Promise.all(presses)
  expect(startRecording).toHaveBeenCalledOnce()
})

test('a full minute is sent, less than a second is not', async () => {
  const { talk, sent } = await hold()
  open()
  microphone.onStop?.({ duration: 60_000 } as Recording)
  talk.voiceEnd()
  expect(sent).toEqual([60_000])

  await talk.voiceBegin(700)
  open()
  vi.advanceTimersByTime(200)
  talk.voiceEnd()
  vi.advanceTimersByTime(800)
  expect(sent).toEqual([60_000])
  expect(notice.value?.title).toBe('录音时间不能小于1秒或大于60秒')
})
