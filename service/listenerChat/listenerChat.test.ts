// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// Conversation 903 holds the card for coupon 5001. Person 27 is refused and changes nothing; once
// 15 takes it, the button goes from 1 to 2 for both, and each gets one frame.
test('a coupon is taken by the one it was given to, and both see its card change', () => {
  const service = ask()
  const card = (me: number) =>
    service(me, 'im/Chat/getPageListV2', { mark_id: 903 }).data.list.find(({ type }: { type: number }) => type === 8)
  const take = (me: number) => service(me, 'coupon/CouponGive/receive', { id: 5001 }).code
  expect(card(15).coupon).toMatchObject({ id: 5001, price: 20, button: 1 })
  expect([take(27), take(15)]).toEqual([0, 1])
  expect([card(15).coupon.button, card(27).coupon.button]).toEqual([2, 2])
  expect(service.frames.map(([to]) => to)).toEqual([15, 27])
})
