// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'
import { submitDesign } from './design'

// Follows one package through acceptance, a refused change, a purchase and an accepted change,
// looking at it as listener 27 and as buyer 15.
test('a package is sold as it was accepted last, and bought as it was then; its listener reads what was handed in last', () => {
  const service = ask()
  const { world } = service
  const review = (result: 1 | 2) => service.control('review', { kind: 'package', id: 27, result, msg: '高于同类服务' })
  const material = { logo: '/a.png', title: '一起睡个好觉', info: '慢慢来', time: 60, num: 1, price: 60, type: 4 }
  const submit = (changes: object, id = 0) =>
    submitDesign(world, world.people[27], world.goods[id], { ...material, ...changes })
  // For 60 minutes 59 is below one yuan a minute, and 6 is above the limit of 5. Only the third is
  // handed in, and the empty message means success.
  expect([submit({ price: 59 }), submit({ num: 6 }), submit({})]).toEqual([
    '套餐价格设定不能低于1元/分钟！',
    '起购次数必须在1到5之间的整数！',
    '',
  ])
  const listed = () => service(27, 'teacher/Setup/packageV2List').data.at(-1)
  const { id } = listed()
  const title = () => service(15, 'teacher/Package/packageDetails', { id }).data.item?.title
  // Until it is accepted the listener sees status 0, while the buyer is refused and gets no item.
  expect([listed().status, title()]).toEqual([0, undefined])
  review(1)
  expect([listed().status, title()]).toEqual([1, '一起睡个好觉'])
  submit({ title: '睡个好觉' }, id)
  review(2)
  // `first` is 1 because the accepted version is still on sale while the newer one stands refused.
  expect([listed(), title()]).toMatchObject([{ status: 2, first: 1, title: '睡个好觉' }, '一起睡个好觉'])
  expect(world.designs.at(-1)?.reason).toBe('高于同类服务')

  const order_sn = service(15, 'order/Order/create', { service_id: id, purchase_num: 1 }).data.order_id
  expect(service(15, 'payment/Balance/pay', { order_sn }).code).toBe(1)
  const bought = () => [
    service(15, 'order/Order/getMarkOrder', { mark_id: 903 }).data.call,
    service(15, 'order/Orders/getDetails', { order_id: order_sn }).data,
  ]
  // Taken before the next change, so that the comparison at the end shows the order keeping its
  // own terms while the goods turn to video.
  const before = bought()
  submit({ type: 10, time: 90, price: 200 }, id)
  review(1)
  expect([world.goods[id].way, bought()]).toEqual(['video', before])
})
