// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// Listener 2002 goes through a refusal and then an approval of the same package, with 400 coins to
// start from.
test('a promotion is looked at once it is paid: its listener comes first, or gets the money back', () => {
  const service = ask()
  const { people } = service.world
  people[2002].coins = 400
  const status = () =>
    service(2002, 'teacher/TeacherAdPackages/index').data.map(
      ({ apply_status }: { apply_status: number }) => apply_status,
    )
  const order = (uid: number, package_id: number, duration = 7) =>
    service(uid, 'teacher/TeacherAdOrders/create', { package_id, duration, price: 1 })
  const buy = () => service(2002, 'payment/Balance/pay', { order_sn: order(2002, 1).data.order_id }).code
  const decide = (result: 1 | 2) =>
    service.control('review', { kind: 'promotion', id: 2002, result, msg: '头像不清晰' })
  const first = () => service(15, 'user/User/getV3TeacherList', { page: 0 }).data[0].id

  // Package 3 is full, person 28 is turned away, and a duration of one day does not exist.
  expect([status(), order(28, 1).data.is_blacklist, order(2002, 3).data.is_blacklist, order(2002, 1, 1).code]).toEqual([
    [-1, -1, -2],
    ...[1, 1, 0],
  ])
  // The price of 1 sent along is ignored: 400 less 199 leaves 201. A second order is refused while
  // the first waits.
  expect([buy(), people[2002].coins, status()[0], order(2002, 1).code]).toEqual([1, 201, 0, 0])
  decide(2)
  expect([people[2002].coins, status()[0], first() === 2002]).toEqual([400, 2, false])
  // The members are evaluated from left to right, so the purchase comes before the decision, and
  // both before the status and the list are read.
  expect([buy(), decide(1), status()[0], first()]).toEqual([1, {}, 1, 2002])
})
