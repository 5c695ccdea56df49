import { expect, test } from 'vitest'
import { fakeService, openPageWith, openStill, paths, settled, signIn, told } from '@/common/testing'
import { useBoardForm, useMessageBoard } from './useMessageBoard'

const LIST = 'helps/UserMessage/getUserMessage'
const REMOVE = 'helps/UserMessage/delete'
const ADD = 'helps/UserMessage/create'
const BOARD = 'pages/module_home/message'
const WRITE = 'pages/module_home/message_add'

/** Before the first message: some services refuse to tell of nothing. */
const empty = { data: [] }
const refused = { code: 0, msg: '暂无留言' }
const message = (leav_id: number) => ({ id: 15, name: '晚风', text: '谢谢', showdelete: 1, leav_id })

test('a deleted message leaves at once and for good, and is back when the service keeps it', async () => {
  signIn()
  const both = { data: { data: [message(1), message(2)] } }
  const { answers } = fakeService({
    [LIST]: both,
    [REMOVE]: { code: 406 },
  })
  const board = await openPageWith(BOARD, useMessageBoard, { query: { id: 27 } })
  await settled()
  const shown = () => board.list.filter(({ leav_id }) => !board.leaving.has(leav_id)).map(({ leav_id }) => leav_id)

  const attempt = board.remove(board.list[0])
  await Promise.resolve()
  expect(shown()).toEqual([2])
  await attempt
  expect([shown(), told()]).toEqual([[1, 2], '没有成功，请稍后再试'])
  answers[LIST] = { code: 0, msg: '系统繁忙' }
  await board.load()
  expect(shown()).toEqual([1, 2])

  answers[REMOVE] = () => {
    answers[LIST] = { data: { data: [message(2)] } }
    return { msg: '删除成功' }
  }
  let tell = (_: typeof both) => {}
  answers[LIST] = () => new Promise((resolve) => (tell = resolve))
  const late = board.load()
  await board.remove(board.list[0])
  tell(both)
  await late
  expect([shown(), told()]).toEqual([[2], '删除成功'])
})

test.each([
  ['', ' 在吗 ', '倾听师数据错误', []],
  ['27', '', '请输入留言内容', []],
  ['27', ' ', '留言成功', [{ uid: '27', content: ' ' }]],
])('for %j somebody writes %j: %s', async (id, content, words, sent) => {
  signIn()
  const { page: form, asked } = await openStill(
    WRITE,
    useBoardForm,
    { [LIST]: empty, [ADD]: { msg: '留言成功' } },
    { id },
  )
  form.fields.content = content
  form.submit()
  await settled(900)
  expect([asked(ADD), told(), paths().at(-1)]).toEqual([sent, words, WRITE])
  await settled(200)
  expect(paths().includes(WRITE)).toBe(!sent.length)
})

test.each([empty, refused])('on a board told as %j a message whose answer was lost is left once', async (board) => {
  signIn()
  const { page: form, answers, asked } = await openStill(WRITE, useBoardForm, { [LIST]: board }, { id: '27' })
  answers[ADD] = () => {
    answers[LIST] = { data: { data: [message(1)] } }
    return Response.error()
  }
  form.fields.content = '谢谢'
  form.submit()
  await settled(1100)
  expect([asked(ADD).length, paths().includes(WRITE)]).toEqual([1, false])
})
