import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, signIn } from '@/common/testing'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { useLinkedAccounts } from './useLinkedAccounts'

async function open(data: object) {
  signIn()
  const { sent } = fakeService({ 'user/User/getSetupContent': { data } })
  const page = await openPageWith('pages/module_my/setupcontent', useLinkedAccounts)
  await vi.waitFor(() => expect(page.number.value).toBe('800015'))
  return { ...page, sent }
}

const where = () => pages.top?.path.replace('pages/module_my/', '')

test.each([
  [{ title: '已绑定', phone: '138', state: 1 }, '更改密码', 'bind_phone', 'set_pwd'],
  [{ title: '去绑定', phone: '', state: 0 }, '设置密码', 'set_phone', undefined],
  [{ title: '已绑定', phone: '' }, '设置密码', 'bind_phone', undefined],
])('an account with %j', async (account, password, phonePage, passwordPage) => {
  const { list } = await open({ ...account, number: '800015' })
  const [phoneRow, passwordRow] = list.value
  expect([phoneRow.state, passwordRow.state]).toEqual([account.title, password])

  await phoneRow.open()
  expect(where()).toBe(phonePage)
  await pages.back()

  const opening = passwordRow.open()
  await vi.waitFor(() => expect(dialog.value !== undefined || where() === passwordPage).toBe(true))
  if (!passwordPage) expect(dialog.value).toMatchObject({ content: '设置密码前请先绑定手机号！', showCancel: false })
  dismissDialog()
  await opening
  expect(where()).toBe(passwordPage ?? 'setupcontent')
})

test('somebody who is not signed in is led to the log-in', async () => {
  const { sent } = fakeService()
  const { list } = await openPageWith('pages/module_my/setupcontent', useLinkedAccounts)
  await list.value[1].open()
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/login/login'))
  expect(sent).toEqual([])
})
