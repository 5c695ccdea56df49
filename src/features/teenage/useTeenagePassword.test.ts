import { afterEach, expect, test, vi } from 'vitest'
import { fakeService, openPageWith, told } from '@/common/testing'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { firstEntry } from './firstEntry'
import { useTeenagePassword } from './useTeenagePassword'

const CREATE = 'user/Teen/create'
const SWITCH = 'user/Teen/setStatus'

afterEach(() => {
  firstEntry.password = ''
})

async function open(type: 1 | 2, answers: Parameters<typeof fakeService>[0] = {}) {
  const { asked } = fakeService(answers)
  const tellWrong = vi.fn()
  const use = () => useTeenagePassword(tellWrong)
  const page = await openPageWith('pages/module_home/teenageConfirmpass', use, { query: { type } })
  const written = () => [...asked(CREATE), ...asked(SWITCH)]
  return { ...page, tellWrong, written }
}

const where = () => pages.top?.url

test('a new password is entered twice, digit by digit the same', async () => {
  firstEntry.password = '000123'
  const { entry, submit, written } = await open(1)
  entry.value = '123'
  await submit()
  expect(dialog.value).toMatchObject({ content: '两次输入密码不一致，请重新输入', confirmText: '好的' })
  dismissDialog()
  expect([written(), entry.value]).toEqual([[], '123'])

  entry.value = '000123'
  await submit()
  expect(written()).toEqual([{ password: '000123' }])
  expect([where(), told()]).toEqual(['/pages/module_home/sleepaudi?id=1&curr=0', '青少年模式开启成功'])
  expect(pages.stack.length).toBe(1)
})

test('a refusal leaves the mode and the entry as they are', async () => {
  firstEntry.password = '123456'
  const { entry, submit } = await open(1, { [CREATE]: { code: 2, msg: '监管密码已设置' } })
  entry.value = '123456'
  await submit()
  expect([where(), told()]).toEqual([expect.stringContaining('teenageConfirmpass'), '监管密码已设置'])
})

test('a new password whose answer was lost is not asked for again', async () => {
  firstEntry.password = '123456'
  const answers: NonNullable<Parameters<typeof fakeService>[0]> = {
    [CREATE]: () => {
      answers['user/Teen/getStatus'] = { data: { status: 1 } }
      return new Response('', { status: 502 })
    },
  }
  const { entry, submit, written } = await open(1, answers)
  entry.value = '123456'
  await submit()
  expect([where(), written().length]).toEqual(['/pages/module_home/sleepaudi?id=1&curr=0', 1])
})

test('after a reload the new password is entered anew', async () => {
  await open(1)
  await vi.waitFor(() => expect(where()).not.toContain('teenageConfirmpass'))
})

test.each([
  [1, 0, '/pages/home/home', '青少年模式已关闭'],
  [0, 1, '/pages/module_home/sleepaudi?id=1&curr=0', '青少年模式开启成功'],
])('the existing password switches the mode from %i to %i', async (status, target, page, toast) => {
  const answers: Parameters<typeof fakeService>[0] = {
    'user/Teen/getStatus': { data: { status } },
    [SWITCH]: { data: { check_result: false } },
  }
  const { entry, submit, tellWrong, written, text } = await open(2, answers)
  await vi.waitFor(() => expect(text.value).toContain(target ? '开启' : '关闭'))
  entry.value = '12'
  await submit()
  expect([tellWrong.mock.calls.length, where()]).toEqual([1, expect.stringContaining('teenageConfirmpass')])

  answers[SWITCH] = { data: { check_result: true } }
  await submit()
  expect(written().at(-1)).toEqual({ password: '12', status: target })
  expect([where(), told()]).toEqual([page, toast])
})
