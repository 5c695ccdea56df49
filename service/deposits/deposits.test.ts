// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

test('a deposit is asked for once, and again only after a refusal; the oldest application is decided first', () => {
  const service = ask()
  const offered = () => service(2002, 'teacher/Setup/pageRefundData', { type: 1 }).data.item.length
  const apply = (order_id: string, order_id2 = '') =>
    service(2002, 'teacher/Setup/refund', { order_id, order_id2, contact: 'QQ 1', backreason: '休息' }).code
  expect([offered(), apply('2', '1'), offered(), apply('1')]).toEqual([2, 1, 0, 0])
  service.control('review', { kind: 'deposit', id: 2002, result: 2, msg: '仍有订单' })
  expect([offered(), service.world.notices.at(-1)?.title]).toEqual([1, '保证金退款通知'])
  const bill = service(2002, 'teacher/Setup/listtk').data
  expect(bill.map(({ status }: { status: number }) => status).sort()).toEqual([0, 1, 2])
})
