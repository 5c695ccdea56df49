import { expect, test, vi } from 'vitest'
import { type fakeService, openStill, paths, settled, signIn, told } from '@/common/testing'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { usePreview } from './usePreview'
import { usePromotions } from './usePromotions'

const LIST = 'teacher/TeacherAdPackages/index'
const CONFIG = 'teacher/TeacherAdPackageApplys/getConfig'
const CREATE = 'teacher/TeacherAdOrders/create'
const PAY = 'payment/Balance/pay'
const DETAIL = 'order/Orders/detail'
const prices = [
  { duration: 7, price: 199 },
  { duration: 15, price: 399 },
]

const answers = () => ({
  [LIST]: { data: [{ id: 1, name: '首推', apply_status: -1, max_purchase: 3 }] },
  [CONFIG]: { data: { prices } },
  [CREATE]: { data: { order_id: 'P1', pay_status: 1 } },
  [DETAIL]: { data: { pay_status: 2 } },
})

async function openPromotions(more: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  app.platform = 'ios'
  const opened = await openStill('pages/module_my/promotionservices', () => usePromotions(), { ...answers(), ...more })
  await settled()
  await opened.page.buy(opened.page.list[0])
  return opened
}

test('with too few coins the way to buy some opens; then the same order is paid, and the list read anew', async () => {
  const { page, asked, answers } = await openPromotions({ [PAY]: { code: 402 } })
  const { purchase } = page
  purchase.option = purchase.options[1]
  await Promise.all([purchase.submit(), purchase.submit()])
  await settled()
  expect([paths().at(-1), purchase.isOpen]).toEqual(['pages/module_my/skype', true])
  await pages.back()

  answers[PAY] = {}
  purchase.submit()
  await settled(1200)
  expect([purchase.stage, purchase.isOpen]).toEqual(['paid', false])
  expect(asked(CREATE)).toMatchObject([
    { package_id: 1, package_name: '首推', category_id: 3, duration: 15, price: 399 },
  ])
  expect(asked(PAY)).toHaveLength(2)
  await purchase.finish()
  expect([asked(LIST).length, purchase.stage, told()]).toEqual([2, 'ready', '已发送申请!'])
})

test('a price that has risen while the sheet was open is shown, and paid only by another tap', async () => {
  const { page, asked, answers } = await openPromotions()
  const { purchase } = page
  answers[CONFIG] = { data: { prices: [{ duration: 7, price: 299 }] } }
  await purchase.submit()
  expect([purchase.option?.price, told(), asked(CREATE)]).toEqual([299, '价格有更新，请确认后再支付', []])
  purchase.submit()
  await settled(1200)
  expect([purchase.stage, asked(CREATE)]).toMatchObject(['paid', [{ duration: 7, price: 299 }]])
})

test('what the service does not sell is not paid; what it gives for nothing is only asked about', async () => {
  const { page, asked, answers } = await openPromotions()
  const { purchase } = page
  answers[CREATE] = { data: { is_blacklist: 1, text: '' } }
  await purchase.submit()
  expect([purchase.refusal, purchase.isOpen]).toEqual(['该广告位已满，请等候开放！', false])

  await page.buy(page.list[0])
  purchase.cancel()
  expect([purchase.isOpen, purchase.stage]).toEqual([false, 'unfinished'])
  purchase.close()

  answers[CONFIG] = { data: { prices: [] } }
  await page.buy(page.list[0])
  await purchase.submit()
  expect([purchase.isOpen, asked(CREATE).length]).toEqual([true, 1])

  answers[CONFIG] = { data: { prices } }
  answers[CREATE] = { data: { order_id: 'P2', pay_status: 0 } }
  answers[DETAIL] = { data: { pay_status: 1 } }
  await page.buy(page.list[0])
  purchase.option = purchase.options[1]
  purchase.submit()
  await settled(4500)
  expect([purchase.stage, asked(PAY).length]).toEqual(['failed', 0])
  purchase.close()
  await page.buy(page.list[0])
  expect(purchase.option?.duration).toBe(15)
})

test('what is bought on its own page is ordered by the number whose price was shown, and told to the list beneath', async () => {
  signIn()
  app.platform = 'ios'
  const view = { data: { id: 9, package_id: 1, package_name: '首推', applys_status: 2 } }
  const { page, asked } = await openStill(
    'pages/module_my/promotionSketch',
    () => usePreview(),
    { ...answers(), 'teacher/TeacherAdPackageView/getView': view },
    { id: 1 },
  )
  const reload = vi.fn()
  events.on('ExplainRuleServices', reload)
  await settled()
  await page.buy()
  page.purchase.submit()
  await settled(1200)
  expect([page.purchase.stage, reload.mock.calls.length]).toEqual(['paid', 1])
  expect(asked(CREATE)).toEqual([{ package_id: 1, package_name: '首推', duration: 7, price: 199 }])
})
