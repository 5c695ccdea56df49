// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// Walks two orders of person 15 through applying, refusal, a second application and issue. The
// counts compared along the way show that the flags on the orders and the list of invoices move
// together.
test('completed orders are invoiced once, and are free again when the application is refused', () => {
  const service = ask()
  // Asks for up to 100, so that the length of the list can stand for the number of open orders.
  const open = () => service(15, 'user/Invoice/getOrderList', { limit: 100 }).data.list
  const [first, second] = open()
  const count = open().length
  const order_id = [first.order_id, second.order_id]
  const apply = (me: number) =>
    service(me, 'user/Invoice/create', { type: 0, name: '晚风', taxpayer: '9133', email: 'a@b.c', order_id }).code
  expect(service(15, 'user/Invoice/calcOrderPrice', { order_id }).data).toBe(
    (Number(first.money) + Number(second.money)).toFixed(2),
  )
  // Person 1001 is refused because the orders are not theirs, and the second try of person 15
  // because the first one flagged them.
  expect([apply(1001), apply(15), apply(15), open().length]).toEqual([0, 1, 0, count - 2])
  const invoices = (status: number) => service(15, 'user/Invoice/getPageList', { status }).data.count
  // The two issued ones come from the cast; the one applied for was just made.
  expect([invoices(0), invoices(1)]).toEqual([2, 1])

  // A result other than 1 refuses, which removes the invoice and opens both orders again.
  service.control('review', { kind: 'invoice', id: 15, result: 2, msg: '税号有误' })
  expect([invoices(1), open().length]).toEqual([0, count])
  expect(apply(15)).toBe(1)
  service.control('review', { kind: 'invoice', id: 15, result: 1 })
  expect([invoices(0), invoices(1)]).toEqual([3, 0])

  // The listener opens it once more: the money is gone all the same.
  const service27 = service.world.orders[first.order_id]
  // The order no longer counts as completed, so the answer has to name the invoice as what stands
  // in the way.
  service27.is_completed = false
  expect(service(15, 'order/Order/applyRefund', { order_id: first.order_id }).msg).toContain('发票')
})

test('each kind of title has one default, and without it the first one counts', () => {
  const service = ask()
  const add = (name: string, status: number) =>
    service(1001, 'user/InvoiceHead/create', { type: '0', name, taxpayer: '9133', status })
  const preferred = () => service(1001, 'user/InvoiceHead/default', { type: 0 }).data?.name
  expect(preferred()).toBeUndefined()
  add('甲', 0)
  add('乙', 0)
  expect(preferred()).toBe('甲')
  add('丙', 1)
  add('丁', 1)
  expect(preferred()).toBe('丁')
  const { list } = service(1001, 'user/InvoiceHead/getPageList', { type: 0 }).data
  expect(list.map(({ status }: { status: number }) => status)).toEqual([0, 0, 0, 1])
  expect(service(15, 'user/InvoiceHead/delete', { id: list[0].id }).code).toBe(0)
})
