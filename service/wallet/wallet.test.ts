// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

const purse = (service: ReturnType<typeof ask>, id = 27) => {
  const { incomeBalance, pendingIncomeBalance } = service(id, 'user/Bill/purse').data
  return [Number(incomeBalance), Number(pendingIncomeBalance)]
}

test('a listener earns the price without the fee: a gift at once, an order once it is confirmed, a refund never', () => {
  const service = ask()
  const [free, waiting] = purse(service)
  const differs = (more: number[]) =>
    expect(purse(service)).toEqual([free + more[0], waiting + more[1]].map((sum) => expect.closeTo(sum, 5)))

  service(15, 'teacher/GiftsOrder/create', { mark_id: 903, gifts_id: 1 })
  differs([5.63, 0])
  const buy = (service_id: number) => {
    const { order_id: order_sn } = service(15, 'order/Order/create', { service_id }).data
    expect(service(15, 'payment/Balance/pay', { order_sn }).code).toBe(1)
    return order_sn
  }
  const order_id = buy(2701)
  differs([5.63, 28.14])
  service(15, 'order/Order/complete', { order_id })
  differs([33.77, 0])

  const refunded = buy(2702)
  service(15, 'order/Order/applyRefund', { order_id: refunded, cate: '', content: '' })
  service(27, 'order/Refund/opinion', { order_id: refunded, end_staus: 1 })
  differs([33.77, 0])
})

test('a withdrawal leaves the balance at once, and comes back when it is refused', () => {
  const service = ask()
  const [free] = purse(service)
  const withdraw = (amount: number) => service(27, 'teacher/Withdraw/applyV2', { all: free, amount }).code
  expect([withdraw(50), withdraw(100.5), withdraw(free + 1), withdraw(300), withdraw(free)]).toEqual([0, 0, 0, 1, 0])
  expect(purse(service)[0]).toBeCloseTo(free - 300)
  service.control('review', { kind: 'withdrawal', id: 27, result: 2, msg: '户名有误' })
  expect([purse(service)[0], withdraw(free), purse(service)[0]]).toEqual([free, 1, 0])
})

test('the cast begins with balances that are the sums of their lines', () => {
  const { world } = ask()
  const coins = ({ id }: { id: number }) =>
    world.book.reduce((all, { owner, purse, amount }) => all + (owner === id && purse === 'coins' ? amount : 0), 0)
  for (const person of Object.values(world.people)) expect(person.coins, person.nickname).toBeCloseTo(coins(person))
})
