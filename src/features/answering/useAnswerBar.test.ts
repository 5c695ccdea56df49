import { expect, test, vi } from 'vitest'
import type { Reply } from '@/common/api/reply'
import { ann, fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { STILL_SENDING } from '@/platform/pages/state'
import { storage } from '@/platform/storage'
import { type Said, useAnswerBar } from './useAnswerBar'

const UPLOAD = 'system/Upload/FormUpload'
const SETTINGS = { draft: 'answer_1', placeholder: '', longest: 350 }
const nothingHeard = { code: 2, msg: '请稍后' }

test('what was sent is let go of as soon as it has arrived; what is written meanwhile stays, with a failure all of it', async () => {
  signIn()
  fakeService({})
  let answer = (_: object) => {}
  const bar = await openPageWith('pages/module_mind/fordetails', () =>
    useAnswerBar({
      ...SETTINGS,
      send: () => new Promise((resolve) => (answer = resolve as typeof answer)),
      onTaken() {},
      // Reading the answers anew may take forever.
      readAnew: () => new Promise(() => {}),
    }),
  )
  await bar.answer({ name: '林知夏', fields: { fid: 27 } })
  bar.conten = '我在'
  bar.submit()
  await settled()
  answer(nothingHeard)
  await settled()
  expect([bar.conten, bar.hint, told()]).toEqual(['我在', '回复@林知夏：', '请稍后'])

  bar.submit()
  await settled()
  bar.conten = '我在，还没睡'
  answer({ code: 1, msg: '', data: {} })
  await settled()
  expect([bar.conten, bar.hint]).toEqual(['，还没睡', ''])
  bar.conten = ''
  await settled()
  expect(storage.get('formDraft_answer_1')).toBeUndefined()
})

test('what was written on one page and sent on the next does not wait to be sent once more', async () => {
  signIn()
  const use = () =>
    useAnswerBar({ ...SETTINGS, send: async () => ({ code: 1, msg: '', data: {} }), onTaken() {}, readAnew() {} })
  const bar = await openPageWith('pages/module_home/exam/results', use)
  bar.conten = '很准'
  await pages.push('pages/module_home/exam/evaluation', { question_id: 1 })
  storage.remove('formDraft_answer_1')
  await pages.back()
  expect(bar.conten).toBe('')
})

test('an answer on its way is sent by no other page: there it is known, and read once it has arrived', async () => {
  signIn()
  let arrive = () => {}
  const send = vi.fn(() => new Promise<Reply<object>>((done) => (arrive = () => done({ code: 1, msg: '', data: {} }))))
  const readAnew = vi.fn()
  const open = () =>
    openPageWith('pages/module_mind/fordetails', () => useAnswerBar({ ...SETTINGS, send, onTaken() {}, readAnew }))
  const first = await open()
  first.conten = '我在'
  first.submit()
  await settled()

  const second = await open()
  await second.submit()
  expect([second.conten, second.hint, send.mock.calls.length]).toEqual(['', STILL_SENDING, 1])
  readAnew.mockClear()
  arrive()
  await settled()
  expect([second.conten, second.hint, storage.get('formDraft_answer_1')]).toEqual(['', '', undefined])
  // Once for each page.
  expect(readAnew).toHaveBeenCalledTimes(2)
})

test('a recording that fails to arrive after its page has gone waits on the next one, and is uploaded once', async () => {
  signIn()
  const { asked } = fakeService({ [UPLOAD]: { data: { url: 'voice/1.mp3' } } })
  let answer = (_: object | null) => {}
  const send = vi.fn((_: Said) => new Promise<Reply<object>>((done) => (answer = done as typeof answer)))
  const open = () =>
    openPageWith('pages/module_mind/fordetails', () => useAnswerBar({ ...SETTINGS, send, onTaken() {}, readAnew() {} }))
  const first = await open()
  first.keep({ file: new File(['voice'], '1.mp3'), duration: 3000 })
  first.sendVoice()
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  await pages.back()
  const second = await open()
  expect([second.recording, second.maySpeak()]).toEqual([undefined, false])
  answer(null)
  await settled()
  expect(second.recording?.duration).toBe(3000)

  second.sendVoice()
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2))
  answer({ code: 1, msg: '', data: {} })
  await settled()
  expect([second.recording, asked(UPLOAD).length]).toEqual([undefined, 1])
  expect(send.mock.calls[1]).toEqual(send.mock.calls[0])
})

test('once the session has ended, a back finds no words but one’s own: the writer’s wait for the writer', async () => {
  signIn()
  const use = () => useAnswerBar({ ...SETTINGS, send: async () => false, onTaken() {}, readAnew() {} })
  const bar = await openPageWith('pages/module_home/exam/evaluation', use)
  const visitLogin = async (act = () => {}) => {
    await settled()
    await pages.push('pages/login/login')
    act()
    await pages.back()
    return bar.conten
  }
  bar.conten = '我睡不着'
  expect(await visitLogin(() => $user.setUserInfoStorage(false, 'expired'))).toBe('')
  bar.conten = '路过'
  expect(await visitLogin()).toBe('路过')
  bar.conten = ''
  expect(await visitLogin(() => $user.setUserInfoStorage(ann, 'next'))).toBe('我睡不着')
})
