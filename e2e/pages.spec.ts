import { routes } from '../src/common/routes'
import { expect, test } from './fixture'
import { button, push, queryOf, stackOf, tab, tapTwice, title } from './steps'

test('every page opens by its path', async ({ open }) => {
  const page = await open({ user: 15 })
  const closed = await page.evaluate(
    async (paths) => {
      const closed: string[] = []
      for (const path of paths) if (!(await velqa.pages.relaunch(path)) || !velqa.pages.isTop(path)) closed.push(path)
      return closed
    },
    Object.keys(routes) as (keyof typeof routes)[],
  )
  expect(closed).toEqual([])
})

test('a deep link opens its page; reload, back and forward keep the way that was taken', async ({ open }) => {
  const page = await open({ path: 'pages/module_my/agreement?from=link' })
  await expect(title(page)).toHaveText('附录')
  await push(page, 'pages/module_my/about')
  await push(page, 'pages/module_my/order_search?key=a%26b')
  const way = await stackOf(page)
  expect(way).toEqual([
    '/pages/module_my/agreement?from=link',
    '/pages/module_my/about',
    '/pages/module_my/order_search?key=a%26b',
  ])

  await page.reload()
  await expect(title(page)).toHaveText('搜索我下的单')
  expect(await stackOf(page)).toEqual(way)

  await page.goBack()
  await expect(title(page)).toHaveText('关于Velqa')
  await button(page, '返回').click()
  await expect(title(page)).toHaveText('附录')
  // The page is there a moment before the browser's history is.
  await expect(page).toHaveURL(/agreement/)
  await page.goForward()
  await page.goForward()
  await expect(title(page)).toHaveText('搜索我下的单')
  expect(await stackOf(page)).toEqual(way)
})

test('an address typed by hand opens on top, an unknown one changes nothing', async ({ open }) => {
  const page = await open({ user: 15 })
  await page.evaluate(() => {
    location.hash = '#/pages/module_my/about'
  })
  await expect(title(page)).toHaveText('关于Velqa')
  await page.evaluate(() => {
    location.hash = '#/pages/nowhere'
  })
  await expect(page).toHaveURL(/module_my\/about$/)
  expect(await stackOf(page)).toEqual(['/pages/home/home', '/pages/module_my/about'])
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('a provider comes back to a page with what it has to say', async ({ open, service }) => {
  const page = await open()
  await page.goto(`${service.url}/pages/login/h5/scantransfer?code=c%2F1&state=a@b`)
  await expect(title(page)).toHaveText('微信扫码登录中')
  expect(await queryOf(page)).toEqual({ code: 'c/1', state: 'a@b' })
})

test('tabs keep their place; closing what lies above leaves one step in the history', async ({ open }) => {
  const page = await open({ user: 15 })
  await tab(page, '我的').click()
  await expect(tab(page, '我的')).toHaveAttribute('aria-current', 'page')
  await push(page, 'pages/module_my/about')
  await push(page, 'pages/module_my/agreement')
  await expect(page.getByRole('navigation')).toHaveCount(0)

  await page.evaluate(() => velqa.pages.switchTab('pages/mind/mind'))
  await expect(tab(page, '树洞')).toHaveAttribute('aria-current', 'page')
  await page.reload()
  await expect(tab(page, '树洞')).toHaveAttribute('aria-current', 'page')
  expect(await stackOf(page)).toEqual(['/pages/mind/mind'])
  await push(page, 'pages/module_my/about')
  await page.goBack()
  await expect(tab(page, '树洞')).toHaveAttribute('aria-current', 'page')
})

for (const reducedMotion of ['no-preference', 'reduce'] as const)
  test(`a second tap takes nobody further, and no key reaches a covered page; motion: ${reducedMotion}`, async ({
    open,
  }) => {
    const page = await open({ user: 15, path: 'pages/my/my' })
    await page.emulateMedia({ reducedMotion })
    await tapTwice(button(page, '订单'))
    const way = await stackOf(page)
    expect(way).toEqual(['/pages/my/my', '/pages/module_my/order'])

    await push(page, 'pages/module_my/about')
    await page.keyboard.press('Tab')
    expect(await page.evaluate(() => document.activeElement?.closest('[aria-hidden=true]'))).toBeNull()
    await tapTwice(button(page, '返回'))
    expect(await stackOf(page)).toEqual(way)
  })

test('a back that ends an open question leaves page and address as they were', async ({ open, service }) => {
  const page = await open({ user: 15 })
  await push(page, 'pages/module_my/about')
  await push(page, 'pages/module_my/feedback')
  await expect.poll(service.connections).toMatchObject([{ id: 15 }])
  await service.control('frame', { to: 15, frame: { type: 'PushNewUser', msg: '有新的用户' } })
  await expect(page.getByText('有新的用户')).toBeVisible()

  await page.goBack()
  await expect(page.getByText('有新的用户')).toHaveCount(0)
  await expect(page).toHaveURL(/feedback$/)
  expect(await stackOf(page)).toHaveLength(3)

  await page.goBack()
  await expect(title(page)).toHaveText('关于Velqa')
})
