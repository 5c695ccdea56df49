import { expect, test, vi } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { beginAnew } from '@/features/payment/testing'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { appPayment } from '@/platform/vendors/appPayment'
import { useOfficialMark } from './useOfficialMark'

const OFFER = 'teacher/RecLogo/getConfig'
const CREATE = 'teacher/RecLogo/create'

test('the service proposes for how long; what is chosen then is bought, also later, and only while it is for sale', async () => {
  signIn(lea)
  const product_list = [1, 2, 3].map((id) => ({ id, price: id * 10, activa: id < 3 }))
  const { answers, asked } = fakeService({
    [OFFER]: { data: { is_order: 1, tip: '立即开通', product: { price: 10 }, product_list } },
    [CREATE]: { data: { order_id: 'P1', pay_status: 1 } },
    'payment/Balance/pay': { code: 403 },
  })
  const mark = await openPageWith('pages/module_home/officialMark', () => useOfficialMark())
  await settled()
  expect([mark.chosen?.id, mark.price]).toEqual([2, 20])

  // The page is read again when the payment app gives it back.
  let cancel = (_: boolean) => {}
  const away = new Promise<boolean>((resolve) => (cancel = resolve))
  vi.spyOn(appPayment, 'pay').mockReturnValue(away)
  mark.open()
  mark.chosen = product_list[2]
  mark.fee.method = 'alipay_app'
  const attempt = mark.submit()
  await settled()
  await mark.fee.load()
  cancel(false)
  await attempt
  expect([mark.chosen?.id, mark.fee.isShown]).toEqual([3, true])

  // Nor is anything else proposed to who comes back from buying coins for it.
  await pages.push('pages/module_my/skype')
  mark.fee.method = 'balance'
  await pages.back()
  await settled()
  expect([mark.chosen?.id, mark.fee.method]).toEqual([3, 'balance'])
  // Behind a provider's page the app begins anew.
  beginAnew()
  const again = await openPageWith('pages/module_home/officialMark', () => useOfficialMark())
  await settled()
  expect([again.chosen?.id, again.fee.method]).toEqual([3, 'alipay_app'])
  await pages.back()
  answers[OFFER] = { data: { is_order: 2, tip: '已开通' } }
  await mark.submit()
  expect([told(), asked(CREATE), mark.fee.isShown]).toEqual(['无需支付', [{ id: 3 }], false])
  mark.open()
  expect([mark.fee.isShown, mark.price]).toEqual([false, undefined])
})

test('whoever has the mark by now has paid, whatever number its order has for that', async () => {
  signIn(lea)
  app.platform = 'android'
  const product_list = [{ id: 1, price: 10, activa: true }]
  const { answers } = fakeService({
    [OFFER]: { data: { is_order: 1, product: { price: 10 }, product_list } },
    [CREATE]: { data: { order_id: 'P1', pay_status: 1 } },
    'order/Orders/getDetails': { data: { rec_logo: { pay_status: 2 } } },
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
  })
  vi.spyOn(appPayment, 'pay').mockImplementation(async () => {
    answers[OFFER] = { data: { is_order: 2, tip: '已开通' } }
    return true
  })
  const mark = await openPageWith('pages/module_home/officialMark', () => useOfficialMark())
  await settled()
  mark.fee.method = 'wechat_app'
  await mark.submit()
  expect([told(), mark.fee.stage]).toEqual(['支付成功!', 'ready'])
})
