import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { useOfficialMark } from './useOfficialMark'

const OFFER = 'teacher/RecLogo/getConfig'
const CREATE = 'teacher/RecLogo/create'

test('the mark is bought for the time that the service proposes, and only while it is for sale', async () => {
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

  mark.open()
  mark.fee.method = 'balance'
  answers[OFFER] = { data: { is_order: 2, tip: '已开通' } }
  await mark.submit()
  expect([told(), asked(CREATE), mark.fee.isShown]).toEqual(['无需支付', [{ id: 2 }], false])
  mark.open()
  expect([mark.fee.isShown, mark.price]).toEqual([false, undefined])
})
