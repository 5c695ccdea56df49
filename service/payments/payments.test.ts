// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'
import { moveCoins } from '../wallet'
import { expectPayment } from '.'

// Person 15 starts with 100 coins, so a single payment of 60 has to end at 160.
test('what was paid outside the app counts once, however often the provider says so', () => {
  const { world, control } = ask('', {
    recharges: {
      payments: {
        recharge({ world }, { by, result }) {
          if (result === 'paid') moveCoins(world, world.people[by], 60, '充值')
        },
      },
    },
  })
  const { order_sn } = expectPayment(world, 'recharge', world.people[15])
  // `pending` only marks the payment as held. The first `paid` credits the coins, and the second
  // stops in `decide`, where the result is already paid.
  for (const result of ['pending', 'paid', 'paid']) control('settle', { order_sn, result })
  expect(world.people[15].coins).toBe(160)
  // One coin more than there is: the move is refused and the balance stays.
  expect(moveCoins(world, world.people[15], -161, '通话')).toBe(false)
  expect(world.people[15].coins).toBe(160)
  expect(() => control('settle', { order_sn: 'P0', result: 'paid' })).toThrow('P0')
})
