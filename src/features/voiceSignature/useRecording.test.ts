import { beforeEach, expect, test, vi } from 'vitest'
import { type fakeService, openStill, paths, settled, signIn } from '@/common/testing'
import { type Recording, type RecordingHands, startRecording } from '@/platform/device/recorder'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { useRecording } from './useRecording'

vi.mock('@/features/chat/rights', () => ({ mayRecord: vi.fn(async () => true) }))
vi.mock('@/platform/device/recorder')

const UPLOAD = 'system/Upload/FormUpload'
const ADD = 'teacher/Voice/addVoice'
let hands: RecordingHands

beforeEach(() => {
  vi.mocked(startRecording).mockImplementation((given) => {
    hands = given
    const recording = { file: new File(['la'], 'a.mp3'), duration: 0 } as Recording
    return { stop: () => given.onStop?.(recording), drop() {} }
  })
})

async function speak(
  seconds: number,
  end: 'lift' | 'interrupt' = 'lift',
  answers: Parameters<typeof fakeService>[0] = {},
) {
  signIn()
  const { page: voice, ...service } = await openStill('pages/module_my/voice', useRecording, {
    [UPLOAD]: { data: { url: '/uploads/img/1.mp3' } },
    ...answers,
  })
  await voice.open()
  await voice.talk.voiceBegin(0)
  hands.onStart?.()
  hands.onElapsed?.(seconds)
  if (end === 'lift') voice.talk.voiceEnd()
  else await pages.push('pages/module_my/about')
  // What is said while the finger leaves is recorded, and not counted.
  hands.onElapsed?.(seconds + 1)
  await settled(800)
  return { voice, ...service }
}

test.each([
  [14, 'lift', false],
  [15, 'lift', true],
  [60, 'lift', true],
  [20, 'interrupt', true],
  [9, 'interrupt', false],
] as const)('%i seconds, ended by %s: can be sent is %s', async (seconds, end, isLongEnough) => {
  const { voice } = await speak(seconds, end)
  expect([voice.made?.seconds, Boolean(dialog.value)]).toEqual([isLongEnough ? seconds : undefined, !isLongEnough])
})

test('a recording is asked about until it is up, and is not lost to a step back', async () => {
  const { voice, answers, asked } = await speak(20, 'lift', { [UPLOAD]: { code: 0, msg: '网络繁忙' } })
  await voice.upload()
  await systemBack()
  expect([voice.made?.seconds, paths().at(-1)]).toEqual([20, 'pages/module_my/voice'])

  answers[UPLOAD] = { data: { url: '/uploads/img/2.mp3' } }
  voice.upload()
  await settled(1000)
  expect(asked(ADD)).toEqual([{ src: '/uploads/img/2.mp3', time: 20_000 }])
  expect(paths().at(-1)).not.toBe('pages/module_my/voice')
})

test.each([
  [UPLOAD, false],
  [ADD, true],
])('whoever records anew while %s is under way: the first recording stays is %s', async (path, stays) => {
  const { voice } = await speak(20, 'lift', { [path]: () => new Promise(() => {}) })
  voice.upload()
  await settled()
  voice.drop()
  expect(Boolean(voice.made)).toBe(stays)
})

test('where only the answer was lost, it is not sent twice', async () => {
  const { voice, answers, asked } = await speak(20, 'lift', { [ADD]: new Response('', { status: 504 }) })
  const arrived = { id: 1, src: 'https://velqa.test/uploads/img/1.mp3' }
  answers['teacher/Voice/getInfo'] = { data: { list: [arrived], voice_id: 1 } }
  voice.upload()
  await settled(1000)
  expect([voice.made, asked(ADD).length]).toEqual([undefined, 1])
})
