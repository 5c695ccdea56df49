import { expect, test } from './fixture'
import {
  agree,
  button,
  chatOf,
  enterCode,
  expectPage,
  input,
  notify,
  push,
  signedIn,
  title,
  unread,
  write,
} from './steps'

test('a log-out leaves no draft, no token and no badge', async ({ open, service }) => {
  await service.control('reply', { path: 'ImRead/getCount', merge: { message_sun: 3 }, times: 0 })
  const page = await open({ user: 15, path: 'pages/recommended/recommended' })
  await expect(unread(page)).toHaveText('3')
  await push(page, chatOf(15, 27))
  await input(page).fill('其实我一直没睡')
  await expect.poll(() => page.evaluate(() => Object.keys(velqa.storage).join())).toContain('chatInput')
  await button(page, '返回').tap()

  await push(page, 'pages/module_my/qssetup')
  await button(page, '退出登录').tap()
  await expect(page.getByText('退出成功')).toBeVisible()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await expect(unread(page)).toHaveCount(0)
  const kept = await page.evaluate(() => ({ token: velqa.storage.token, keys: Object.keys(velqa.storage).join() }))
  expect(kept.token).toBe('')
  expect(kept.keys).not.toContain('chatInput')
  await expect.poll(service.connections).toEqual([])
})

test('words wait for whoever wrote them when the session ends by itself, and for nobody else', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: chatOf(15, 27) })
  const logIn = async (phone: string) => {
    await enterCode(page, service, phone)
    await agree(page)
    await button(page, '登录/注册').tap()
  }
  const sendWithoutSession = async (text: string) => {
    await service.control('reply', { path: 'im/Chat/create', code: 401 })
    await write(page, text)
  }

  await sendWithoutSession('其实我一直没睡')
  await logIn('13800000015')
  await expect(input(page)).toHaveValue('其实我一直没睡')

  await sendWithoutSession('只说给你听')
  await logIn('13800000016')
  await expect.poll(() => signedIn(page)).toBe(16)
  const kept = await page.evaluate(() => JSON.stringify(velqa.storage))
  expect(kept).not.toContain('只说给你听')
})

test('a guardian switches teenage mode on, and off again', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_home/teenageMode' })
  const password = page.getByLabel('数字密码或验证码').last()
  await page.getByText('我已查阅并同意').tap()
  await button(page, '开启青少年模式').tap()
  await password.fill('012345')
  await button(page, '下一步').tap()
  await expect(page.getByText('请再次输入您刚才的密码')).toBeVisible()
  expect(page.url()).not.toContain('012345')
  await password.fill('012345')
  await button(page, '确定').tap()

  await expect(page.getByText('青少年模式开启成功')).toBeVisible()
  await page.getByText('夏夜虫鸣').tap({ timeout: 5000 })
  await button(page, '知道了').tap()
  await button(page, '返回').tap()
  await button(page, '关闭青少年模式').tap()

  await page.getByText('我已查阅并同意').tap()
  await button(page, '关闭青少年模式').last().tap()
  await password.fill('999999')
  await button(page, '确定').tap()
  await expect(page.getByText('密码错误')).toBeVisible()
  await expect(page.getByText('密码错误')).toBeHidden()
  await password.fill('012345')
  await button(page, '确定').tap()
  await expect(page.getByText('青少年模式已关闭')).toBeVisible()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})

test('on a slow network a guardian switches teenage mode the way they mean, and nobody slips out of it', async ({
  open,
  service,
}) => {
  await service.control('scene', { set: { people: { 15: { teen: { isOn: true, password: '012345' } } } } })
  const page = await open({ user: 15, path: 'pages/module_home/sleepaudi?id=1&curr=0' })
  await service.control('reply', { path: 'Teen/getStatus', delay: 1500, times: 0 })
  await page.reload()
  await button(page, '返回').tap()
  await page.getByText('夏夜虫鸣').tap()
  await button(page, '知道了').tap()
  await expect(title(page)).toHaveText('青少年模式')
  await expectPage(page, 'pages/module_home/sleepaudi')

  await button(page, '关闭青少年模式').tap()
  await expectPage(page, 'pages/module_home/teenageMode')
  expect(await page.getByText('未开启').count()).toBe(0)
  await expect(page.getByText('青少年模式已开启')).toBeVisible()
  await page.getByText('我已查阅并同意').tap()
  await button(page, '关闭青少年模式').last().tap()
  await page.getByLabel('数字密码或验证码').fill('012345')
  await expect(button(page, '确定')).toBeDisabled()
  await button(page, '确定').tap()
  await expect(page.getByText('青少年模式已关闭')).toBeVisible()
  expect(await service.look('people.15.teen.isOn')).toBe(false)
})

test('an account asks for its deletion and stays signed in until then', async ({ open, service }) => {
  const page = await open({ user: 15, path: 'pages/module_my/qssetup' })
  await page.getByText('注销账号').tap()
  await button(page, '已阅读，并同意注销协议').tap()
  await page.getByText('其他原因').tap()
  await page.getByPlaceholder('请输入您的注销原因').fill('想安静一段时间')
  await button(page, '下一步').tap()
  await button(page, '注销账号').last().tap()
  await expect(page.getByText('申请已提交')).toBeVisible()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  expect(await service.look('people.15.leaving')).toEqual({ id: 6, reason: '想安静一段时间' })
  expect(await signedIn(page)).toBe(15)
})

test('who is not signed in yet can read what they agree to', async ({ open }) => {
  const page = await open({ path: 'pages/login/login' })
  await button(page, '《隐私政策》').tap()
  await expect(page.getByRole('heading', { name: '隐私政策' })).toBeVisible()
  await expect(page.getByRole('columnheader', { name: '接收方' })).toBeVisible()
})

test('a tapped notification opens its chat; one that arrives in the open app can be tapped too', async ({ open }) => {
  const page = await open({ user: 15 })
  await notify(page, { tapped: true, extras: { push_type: 3, jump_param: '/chat/15/27/903' } })
  await expect(input(page)).toBeVisible()

  const content = JSON.stringify({
    title: '晚安',
    content: '听一段雨声再睡吧',
    payload: '/pages/module_home/audiplay?id=101',
  })
  await notify(page, { system: { type: 'receive', content } })
  await page.getByText('听一段雨声再睡吧').tap()
  await expect(page.getByText('雨落在旧屋檐上')).toBeVisible()
})
