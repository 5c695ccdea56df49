import { expect, test } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useAnswering } from './useAnswering'

const ITEMS = 'exam/QuestionItem/getList'
const SAVE = 'exam/Order/saveOption'
const READ = 'exam/Order/read'

/** Question 1 has the options 10, 11 and 12. */
const list = [1, 2, 3, 4].map((id) => ({
  id,
  name: `${id}`,
  option: [0, 1, 2].map((at) => ({ id: id * 10 + at, name: '' })),
}))
const answer = (option: number) => ({
  question_item_id: Math.floor(option / 10),
  question_item_option_id: option,
})

async function begin(saved: object = {}, answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  const service = fakeService({ [ITEMS]: { data: { list, options: [], option_array: [], ...saved } }, ...answers })
  const open = () => openPageWith('pages/module_home/exam/begin', useAnswering, { query: { order_sn: 'E1', id: '7' } })
  const exam = await open()
  await settled()
  const sent = () => service.asked(SAVE).map(({ type, option }) => [type, option])
  return { ...service, exam, open, saved: sent }
}

test('a question that is passed counts with its first option, one that was left by a step back with none', async () => {
  const { exam, saved } = await begin()
  await exam.next()
  exam.choose(1)
  exam.choose(2)
  await exam.next()
  exam.choose(1)
  await exam.previous()
  expect([exam.place, exam.mark]).toEqual([1, 2])
  await exam.next()
  expect([exam.place, exam.mark]).toEqual([2, 0])
  await exam.next()
  await exam.submit()
  expect(saved()).toEqual([[0, [10, 22, 30, 40].map(answer)]])
  expect(pages.top?.url).toBe('/pages/module_home/exam/results?order_sn=E1')
})

test('a test goes on where it was left: on the phone, then with the service; an answer is what is marked', async () => {
  const saved = { options: [12, 21, 42].map(answer), option_array: [2, 1, 0] }
  const { exam, open, saved: sent, answers } = await begin(saved)
  expect([exam.place, exam.mark]).toEqual([2, 0])
  await exam.previous()
  await exam.previous()
  exam.choose(1)

  const again = await open()
  await settled()
  expect([again.place, again.mark]).toEqual([0, 1])
  for (let step = 0; step < 3; step++) await again.next()
  expect(again.mark).toBe(2)

  answers[SAVE] = { code: 1 }
  await again.submit()
  expect(sent()).toEqual([[0, [11, 20, 30, 42].map(answer)]])
  expect(storage.get('formDraft_exam_E1')).toBeUndefined()
})

test('a question that has been passed is handed in as it is marked, even if the service had kept no answer to it', async () => {
  const { exam, saved } = await begin({ options: [12, 42].map(answer), option_array: [2, 1, 0] })
  await exam.next()
  await exam.submit()
  expect(saved()).toEqual([[0, [12, 21, 30, 42].map(answer)]])
})

test('whoever opens a test while its answers are still being saved sees no question before they are there again', async () => {
  let hear = () => {}
  const { exam, open, answers } = await begin(
    {},
    { [SAVE]: () => new Promise((no) => (hear = () => no(Response.error()))) },
  )
  await exam.next()
  exam.choose(2)
  exam.submit()
  const again = await open()
  await settled()
  const items = answers[ITEMS]
  let read = () => {}
  answers[ITEMS] = () => new Promise((done) => (read = () => done(items as object)))
  hear()
  await settled()
  expect(again.state).toBe('loading')
  read()
  await settled()
  expect([again.state, again.place, again.mark]).toEqual(['ready', 1, 2])
})

test('whoever leaves is asked; by one more back, and without a network, they go, and the phone keeps the answers', async () => {
  const { exam, open, saved } = await begin({}, { [SAVE]: () => Promise.reject(new Error('offline')) })
  exam.choose(2)
  const depth = paths().length
  systemBack()
  await settled()
  systemBack()
  await settled()
  expect([dialog.value, paths().length, saved()]).toEqual([undefined, depth - 1, []])
  await open()
  await settled()
  systemBack()
  await settled()
  confirm()
  await settled()
  expect(paths().length).toBe(depth)
  confirm()
  await settled()
  expect(paths().length).toBe(depth - 1)
  expect(saved()).toEqual([[1, [12, 40].map(answer)]])
  expect(storage.get('formDraft_exam_E1')).toMatchObject({ progress: { marks: [2] } })
})

test('whatever has come above meanwhile stays there; the report opens once they are back, and until then nothing changes', async () => {
  let hear = () => {}
  const { exam } = await begin({}, { [SAVE]: () => new Promise((resolve) => (hear = () => resolve({ code: 1 }))) })
  for (let step = 0; step < 3; step++) await exam.next()
  const submitted = exam.submit()
  await settled()
  await pages.push('pages/login/login')
  hear()
  await settled()
  expect([pages.top?.path, exam.isSaving]).toEqual(['pages/login/login', true])
  await pages.back()
  await submitted
  expect(pages.top?.path).toBe('pages/module_home/exam/results')
})

test('a test that was handed in without an answer is finished, and nobody is told that it is not', async () => {
  const { exam, answers } = await begin({}, { [SAVE]: Response.error(), [READ]: { data: { result: { content: '' } } } })
  for (let step = 0; step < 3; step++) await exam.next()
  await exam.submit()
  expect(pages.top?.path).toBe('pages/module_home/exam/begin')
  answers[READ] = { data: { result: { content: '你睡得不错' } } }
  await exam.submit()
  expect(pages.top?.path).toBe('pages/module_home/exam/results')
})

test('whose session ends while they leave is asked nothing more: the log-in is about to open', async () => {
  const { exam } = await begin({}, { [SAVE]: { code: 401 } })
  exam.choose(2)
  systemBack()
  await settled()
  confirm()
  await settled()
  expect([dialog.value, pages.top?.path]).toEqual([undefined, 'pages/module_home/exam/begin'])
})
