// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// Person 15 starts with 100 coins, as the first bill entry shows: +105 led to 205.
test('what was paid for coins comes with its bonus, once, and stands in the records', () => {
  const service = ask()
  const fields = { recharge_price: 100, bundle_id: 'velqa.coins.100' }
  const { order_id: order_sn } = service(15, 'user/UserRecharge/create', fields).data
  // The order is settled twice but credited once; a second credit would make 310.
  for (const _ of 'ab') service.control('settle', { order_sn, result: 'paid' })
  expect(service.world.people[15].coins).toBe(205)

  const receipt = { bundle_id: 'velqa.coins.30', receipt: 'r', transaction_id: 't' }
  // Both calls carry the same transaction_id: the first adds 30, the second gets 403 and leaves
  // 235.
  const codes = ['a', 'b'].map(() => service(15, 'payment/Apple/recharge', receipt).code)
  expect([codes, service.world.people[15].coins]).toEqual([[1, 403], 235])
  const { list } = service(15, 'user/Bill/getGoldPageList', { type: 1, cate: 1, limit: 2 }).data
  expect(list).toMatchObject([
    { much: '+30', gold: '235' },
    { much: '+105', gold: '205' },
  ])
})
