import { expect, test, vi } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { app } from '@/platform/app'
import { dialog } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { usePackage } from './usePackage'
import { usePurchase } from './usePurchase'

const DETAILS = 'teacher/Package/packageDetails'
const VERIFY = 'im/Mark/verify'
const CHECK = 'order/Order/isOrder'
const COUPONS = 'coupon/CouponUser/getPageListUseV2'
const CONFIRM = 'order/Order/getOrderConfirm'
const CREATE = 'order/Order/create'
const PAY = 'payment/Balance/pay'
const silence = () => new Response(null, { status: 502 })
const item = { id: 2705, uid: 27, type: 4, pc_num: 3, tax_price: 10, time: 30 }
const coupon = { id: 7, price: 20, is_select: 1 }

async function openPackage(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  app.platform = 'android'
  const service = fakeService({
    [DETAILS]: { data: { item } },
    [VERIFY]: { data: { mark_id: 903 } },
    [COUPONS]: ({ fields }) => ({ data: { list: fields.tab === 1 ? [coupon] : [], be_used: 1 } }),
    [CONFIRM]: ({ fields }) => ({ data: { pay_price: fields.pc_num * 10 - (fields.coupon_id ? 20 : 0) } }),
    [CREATE]: { data: { order_id: 'P1' } },
    ...answers,
  })
  const { purchase } = await openPageWith(
    'pages/module_utterance/package_details',
    () => {
      const sold = usePackage()
      return { purchase: usePurchase(() => sold.item) }
    },
    { query: { id: 2705 } },
  )
  await settled()
  return { purchase, ...service }
}

test('a package is sold from its least number on, at the price that was confirmed last, in one order', async () => {
  const { purchase, asked } = await openPackage()
  await purchase.open()
  expect([purchase.count, purchase.offer?.pay_price, purchase.method]).toEqual([3, 10, 'wechat_app'])
  expect(purchase.methods.map(({ title }) => title)).toEqual(['微信', '支付宝', 'Velqa豆'])
  expect(asked(CHECK)).toMatchObject([
    { service_id: 2705, mark_id: 903, pages: 'pages/module_utterance/package_details' },
  ])

  purchase.method = 'balance'
  await purchase.setCount(6)
  expect([purchase.method, asked(COUPONS).length]).toEqual(['wechat_app', 2])
  purchase.method = 'balance'
  purchase.submit()
  await purchase.submit()
  await settled()
  expect(asked(CREATE)).toMatchObject([{ service_id: 2705, coupon_id: 7, pc_num: 6, purchase_num: 6 }])
  expect([asked(PAY).length, purchase.isOpen, told()]).toEqual([1, false, '支付成功!'])
  expect([paths().at(-1), storage.get('pay_back')]).toEqual(['pages/module_utterance/package_details', undefined])
})

test('who may not buy finds the sheet closed; when nothing is heard it stays and asks again', async () => {
  const { purchase, answers, asked } = await openPackage({ [CHECK]: silence })
  await purchase.open()
  expect([purchase.isOpen, purchase.state]).toEqual([true, 'failed'])
  answers[CHECK] = {}
  await purchase.submit()
  expect([purchase.state, asked(CREATE)]).toEqual(['ready', []])

  purchase.close()
  answers[CHECK] = { code: 0, msg: '还没有用完' }
  await purchase.open()
  expect(purchase.isOpen).toBe(false)
  expect(dialog.value).toMatchObject({ content: '还没有用完' })
})

test('with too few coins the sheet makes way for the recharge, and the same order is paid afterwards', async () => {
  const { purchase, answers, asked } = await openPackage({ [PAY]: { code: 402 } })
  await purchase.open()
  await purchase.choose(coupon as never)
  purchase.method = 'balance'
  const attempt = purchase.submit()
  await vi.waitFor(() => expect(dialog.value).toMatchObject({ content: '余额不足' }))
  expect(purchase.isOpen).toBe(false)
  confirm()
  await attempt
  expect(paths().at(-1)).toBe('pages/module_my/skype')

  answers[PAY] = {}
  await purchase.open()
  await purchase.submit()
  expect(asked(CREATE)).toMatchObject([{ coupon_id: '' }])
  expect(asked(PAY).map(({ order_sn }) => order_sn)).toEqual(['P1', 'P1'])
})

test('who wants more units before the coupons are there gets them all the same', async () => {
  const { purchase, asked } = await openPackage()
  const opening = purchase.open()
  await vi.waitFor(() => expect(asked(COUPONS)).toHaveLength(2))
  await Promise.all([purchase.setCount(6), opening])
  expect([purchase.coupons.chosen?.id, purchase.offer?.pay_price]).toEqual([7, 40])
})

test('whoever taps while the price is being changed reads the new one before they pay it', async () => {
  const { purchase, answers, asked } = await openPackage()
  const opening = purchase.open()
  purchase.method = 'balance'
  await opening
  answers[CONFIRM] = { data: { pay_price: 12 } }
  await purchase.submit()
  expect([asked(CREATE), purchase.shown?.pay_price, told()]).toEqual([[], 12, '价格有更新，请确认后再支付'])
  expect(purchase.method).toBe('balance')
  await purchase.submit()
  expect(asked(CREATE)).toHaveLength(1)
})
