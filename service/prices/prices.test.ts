// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

type Service = ReturnType<typeof ask>
const review = (service: Service, result: 1 | 2) =>
  service.control('review', { kind: 'price', id: 27, result, msg: '高于同类服务' })
const minute = (service: Service) => service(15, 'teacher/Goods/getMinuteData', { teacher_uid: 27 }).data.minute_data
const priceOn = (service: Service, page: string, name: string) => service(27, `teacher/Setup/${page}`).data[name]

test('a new price is sold once it is accepted; until then its listener alone reads it', () => {
  const service = ask()
  const set = (price: unknown, open = 1) => service(27, 'teacher/Goods/setCallPrice', { price, open }).code
  const ordered = () => service(15, 'order/Order/create', { service_id: 2700 }).data.order_id
  const early = ordered()
  expect([set('0.9'), set('2.55'), set(''), set('3.5')]).toEqual([0, 0, 0, 1])
  expect(service(27, 'teacher/Goods/getCallPrice').data).toEqual({ open: 1, price: 3.5, status: 0 })
  expect(minute(service).price).toBe(2)
  review(service, 2)
  expect(service(27, 'teacher/Goods/getCallPrice').data).toMatchObject({ price: 2, status: 1 })
  expect(service.world.notices.at(-1)).toMatchObject({ to: 27, text: expect.stringContaining('高于同类服务') })

  set('3.5')
  review(service, 1)
  expect([minute(service).price, service.world.people[27].listener?.price]).toEqual([3.5, 3.5])
  expect([ordered(), service.world.orders[ordered()].minute_price]).toEqual([early, 3.5])
  set('3.5', 0)
  expect([minute(service).is_minute, service(15, 'order/Order/create', { service_id: 2700 }).code]).toEqual([0, 0])
})

test('both ways to a single service change one record, to which the service adds its fee', () => {
  const service = ask()
  const fields = { price15: 9.29, price30: 50, price60: 90, tax15: 1, minutes15: 1, minutes30: 0, minutes60: 0 }
  expect(service(27, 'teacher/Setup/submitServices', { ...fields, price60: '' }).code).toBe(0)
  expect(service(27, 'teacher/Setup/submitServices', fields).code).toBe(1)
  expect([priceOn(service, 'textService', 'price15'), priceOn(service, 'textService', 'open')]).toEqual([9.29, 1])
  review(service, 1)
  const sold = () =>
    service(15, 'teacher/Goods/getServiceListV5', { teacher_uid: 27 }).data.find(
      ({ name }: { name: string }) => name === '文字',
    ).single
  expect(sold().map(({ price }: { price: number }) => price)).toEqual([9.9, 0])

  const group = (way: string, open: boolean) => {
    const { price15, price30, price60 } = service(27, `teacher/Setup/${way}Service`).data
    return { price: { price15, price30, price60 }, open }
  }
  const save = (open: boolean) =>
    service(27, 'teacher/Setup/saveOnceServices', {
      text: group('text', open),
      call: group('call', true),
      video: group('video', true),
    }).code
  expect([save(true), sold().length, save(false), sold().length, save(true), sold().length]).toEqual([1, 2, 1, 1, 1, 4])
})

test('packages are sold with their category; its deposit can be refunded once that is off', () => {
  const service = ask()
  const refunds = () => service(27, 'teacher/Setup/pageRefundData', { type: 1 }).data.item.length
  const isSold = (id: number) => service(15, 'teacher/Package/packageDetails', { id }).code === 1
  const wzList = service(27, 'teacher/Setup/packageWzList').data
  const save = (item: object) => service(27, 'teacher/Setup/setPackageSaveV2', { item })
  expect([refunds(), isSold(2705), isSold(2720)]).toEqual([0, true, true])
  wzList[0].price = 49
  expect(save({ packagevoice: 1, packagetext: 1, wzList })).toMatchObject({ code: 0, msg: '一周文字套餐不能低于50元' })
  wzList[0].price = '100'
  expect(save({ packagevoice: 0, packagetext: 1, thlist: [{ id: 2801, price: 1 }], wzList }).code).toBe(1)
  expect([refunds(), isSold(2705), isSold(2720)]).toEqual([1, false, true])
  review(service, 1)
  expect(service.world.goods[2720].price).toBe(106.6)

  const needsOpening = () => service(27, 'teacher/Setup/packageOpenStatus', { type: 'SPTC' }).data.status
  expect([needsOpening(), save({ packagevideo: 1 }).code]).toEqual([true, 0])
  service(27, 'teacher/Setup/openPackageVideo')
  expect([needsOpening(), save({ packagevideo: 1 }).code]).toEqual([false, 1])
})
