import { expect, test } from './fixture'
import { button, chatOf, expectPage, field, input, push, row, title, write } from './steps'

test('a listener names somebody and blocks them; the name stands in list and chat, and nothing more comes through', async ({
  open,
}) => {
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  const listener = await open({ user: 27, as: 'web', path: 'pages/recommended/recommended' })
  await push(listener, chatOf(27, 15))
  await button(listener, '更多操作').tap()
  await button(listener, '备注').tap()
  await field(listener, '请输入备注名').fill('分手的小风')
  await field(listener, '请输入内容').fill('喜欢爬山，晚上容易难过')
  await button(listener, '保存').tap()
  await expectPage(listener, 'pages/module_utterance/chat')
  await expect(title(listener).last()).toContainText('分手的小风')

  await button(listener, '更多操作').tap()
  await button(listener, '加入黑名单').tap()
  await expect(listener.getByText('加入成功')).toBeVisible()
  await write(user, '姐姐，你还在吗？')
  await expect(user.getByText('对方暂时不接收你的消息')).toBeVisible()
  await expect(input(user)).toHaveValue('姐姐，你还在吗？')

  await button(listener, '返回').tap()
  await expect(row(listener, '分手的小风')).toBeVisible()
  await push(listener, chatOf(27, 15))
  await button(listener, '更多操作').tap()
  await button(listener, '取消黑名单').tap()
  await expect(listener.getByText('取消成功')).toBeVisible()
  await button(user, '发送').tap()
  await expect(listener.getByText('姐姐，你还在吗？')).toBeInViewport()
})

test('a phrase is written once, put first, and from then on sent with one tap; what stands in the input stays', async ({
  open,
}) => {
  const page = await open({ user: 27, as: 'web', path: chatOf(27, 15) })
  await input(page).fill('我想')
  await button(page, '常用语').tap()
  await button(page, '编辑常用语').tap()
  await button(page, '添加常用语').tap()
  await field(page, '输入您的常用语....').fill('先喝口水 🌙 100% & 慢慢说')
  await button(page, '保存').tap()
  await expectPage(page, 'pages/module_utterance/replyedit')
  await button(page, '更多：先喝口水 🌙 100% & 慢慢说').tap()
  await button(page, '顶置').tap()
  await expect(page.getByRole('listitem').first()).toContainText('先喝口水')
  await button(page, '返回').tap()
  const first = page.getByRole('region', { name: '常用语' }).getByRole('listitem').first()
  await expect(first).toHaveText('先喝口水 🌙 100% & 慢慢说')
  await first.getByRole('button').tap()
  await expect(page.getByRole('log').getByText('先喝口水 🌙 100% & 慢慢说')).toBeInViewport()
  await expect(input(page)).toHaveValue('我想')
})
