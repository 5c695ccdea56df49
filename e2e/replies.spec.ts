import { expect, test } from './fixture'
import { button, chatOf, field, push, said, write } from './steps'

test('a listener leaves words for the hours of rest: one phrase to begin with, one answer to whoever writes', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 27, path: 'pages/module_my/introducer' })
  await button(listener, '增加引导语').tap()
  await field(listener, '请输入文字').fill('  今晚睡不着 ')
  // Sent by the keyboard's own key and refused, the words can be written on at once.
  await service.control('reply', { path: 'ImGuidelanguage/create', code: 0, msg: '请稍后再试' })
  await field(listener, '请输入文字').press('Enter')
  await expect(listener.getByText('请稍后再试')).toBeVisible()
  await expect(field(listener, '请输入文字')).toBeFocused()
  await button(listener, '保存').tap()
  await expect(button(listener, '删除：今晚睡不着')).toBeVisible()

  await push(listener, 'pages/module_my/autorep')
  await field(listener, '请输入自动回复内容...').nth(2).fill('我在休息，早上八点回复你')
  await listener.reload()
  await button(listener, '保存').tap()
  await expect(listener.getByText('保存成功')).toBeVisible()
  await listener.getByRole('switch', { name: '倾听师自动回复' }).tap()
  await expect(listener.getByRole('switch', { name: '倾听师自动回复' })).toBeChecked()

  // All day long, past midnight too.
  await push(listener, 'pages/module_my/resttime')
  for (const column of [0, 2]) {
    await button(listener, '添加休息时间').tap()
    await listener.locator('.van-picker-column').nth(column).getByText('00:30').tap()
    await button(listener, '确认').tap()
    await expect(button(listener, '确认')).toHaveCount(0)
  }
  await expect(button(listener, '00:30-00:00')).toBeVisible()

  const user = await open({ user: 15, path: chatOf(15, 27) })
  await button(user, '今晚睡不着').tap()
  const answers = async () => (await said(user)).filter((one) => one.includes('早上八点'))
  await expect.poll(answers).toHaveLength(1)
  await write(user, '好的')
  await expect.poll(async () => (await said(user)).at(-1)).toContain('好的')
  expect(await answers()).toHaveLength(1)
})
