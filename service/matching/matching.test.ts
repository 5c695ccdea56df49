// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ask } from '../testing'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

type Service = ReturnType<typeof ask>
const release = (service: Service, wishes = {}) => service(15, 'match/MatchOrder/createV2', wishes).code
const running = (service: Service, me = 15) => service(me, 'match/MatchOrder/getOrderIngV3').data
const rows = (service: Service, me: number, take_tab: number) =>
  service(me, 'order/Grab/takePageList', { take_tab, page: 1, limit: 20 }).data.list.filter(
    ({ type }: { type: number }) => type === 1,
  )
const states = (service: Service, me: number, tab: number) =>
  rows(service, me, tab).map(
    (row: { match_order: { button_data: { button: number } } }) => row.match_order.button_data.button,
  )
const signUp = (service: Service, me: number) =>
  service(me, 'order/Grab/grab', { order_id: running(service).order_data.order_id })
const heard = (service: Service, to: number) =>
  service.frames.splice(0).flatMap(([id, frame]) => (id === to ? [(frame as { type: string }).type] : []))

test('a request reaches those who fit, two sign up, and each sees whom the user has chosen', () => {
  const service = ask()
  expect([release(service), release(service)]).toEqual([1, 0])
  expect(heard(service, 27)).toEqual(['match_take'])
  const first = running(service)
  vi.advanceTimersByTime(2000)
  expect(running(service).connection_data.push_count).toBeGreaterThan(first.connection_data.push_count)
  expect(heard(service, 15)).toEqual(['match_push'])

  expect(signUp(service, 28).data.minute_status).toBe(true)
  expect([signUp(service, 27).code, signUp(service, 27).code, signUp(service, 2001).code]).toEqual([1, 1, 1])
  expect(heard(service, 15)).toEqual(['match_sign_up', 'match_sign_up'])
  const { order_data, match_data } = running(service)
  expect(match_data.teacher_list.map(({ id }: { id: number }) => id)).toEqual([27, 2001])
  expect([states(service, 27, 1), states(service, 27, 2)]).toEqual([[], [2]])

  const confirm = (teacher_uid: number) =>
    service(15, 'match/MatchOrder/confirm', { order_id: order_data.order_id, teacher_uid })
  expect([confirm(2002).code, confirm(27).data.url, confirm(27).data.url, confirm(2001).code]).toEqual([
    0,
    '/chat/15/27/903',
    '/chat/15/27/903',
    0,
  ])
  expect(heard(service, 2001)).toEqual(['match_take'])
  expect([states(service, 27, 2), states(service, 27, 3), states(service, 2001, 2)]).toEqual([[5], [5], [3]])
  expect(running(service).order_data).toBeUndefined()
})

test.each([
  [{ sex_id: 1 }, false],
  [{ price_minute_id: 1 }, false],
  [{ label_id: 1, two_label_ids: '102,103' }, false],
  [{ sex_id: 2, price_minute_id: 2, label_id: 1, two_label_ids: '101' }, true],
])('listener 27 hears of a request for %o: %s', (wishes, isAsked) => {
  const service = ask()
  release(service, wishes)
  vi.advanceTimersByTime(20_000)
  expect(rows(service, 27, 1)).toHaveLength(isAsked ? 1 : 0)
})

test('what nobody answers in time can be pushed again, what was answered cannot', () => {
  const service = ask()
  service.world.match_ms = 1000
  release(service)
  const { order_id } = running(service).order_data
  const retry = () => service(15, 'match/MatchOrder/retryOrderV2', { order_id }).code
  vi.advanceTimersByTime(1000)
  expect([heard(service, 15), running(service).order_data]).toEqual([['match_push', 'match_cancel'], undefined])
  expect([retry(), running(service).order_data.order_id]).toEqual([1, order_id])

  vi.advanceTimersByTime(900)
  signUp(service, 27)
  vi.advanceTimersByTime(900)
  expect(running(service).match_data.count_down_ms).toBe(100)
  vi.advanceTimersByTime(100)
  expect([running(service).order_data, states(service, 27, 2), retry()]).toEqual([undefined, [], 0])
})

test('two cancellations with sign-ups bring a warning, a third one a pause', () => {
  const service = ask()
  const cancel = () => {
    release(service)
    signUp(service, 27)
    return service(15, 'match/MatchOrder/cancel', { order_id: running(service).order_data.order_id, cancel_id: 1 }).code
  }
  expect([cancel(), running(service).init.cancel_tip]).toEqual([1, false])
  expect([cancel(), running(service).init.cancel_tip]).toEqual([1, true])
  expect(states(service, 27, 2)).toEqual([4, 4])
  expect([cancel(), release(service)]).toEqual([1, 0])
  vi.advanceTimersByTime(2 * 3_600_000)
  expect(release(service)).toBe(1)
})

test('a coupon from a directory pays for the talk that it leads to, once', () => {
  const service = ask()
  const coupons = (tab: number) => service(15, 'coupon/CouponUser/getExperienceList', { tab }).data
  expect(coupons(1).count).toBe(0)
  service(15, 'coupon/CouponTemplate/receiveExperienceV2', { ids: 401 })
  const [{ id, is_select }] = coupons(1).list
  expect(is_select).toBe(1)

  expect([release(service, { coupon_id: 5003 }), release(service, { coupon_id: id })]).toEqual([0, 1])
  signUp(service, 27)
  const { order_id } = running(service).order_data
  service(15, 'match/MatchOrder/confirm', { order_id, teacher_uid: 27 })
  expect(service(15, 'order/Order/getMarkOrder', { mark_id: 903 }).data.call).toMatchObject({
    call_status: 1,
    rtime: '15分',
  })
  expect([coupons(1).count, coupons(2).count, service.world.people[15].coins]).toEqual([0, 2, 100])
})

test('an order that is handed out goes to the first who wants it', () => {
  const service = ask()
  const take = (me: number) => service(me, 'order/Grab/grab', { order_id: 990_002 }).code
  expect([take(2001), take(27), take(2001), take(15)]).toEqual([1, 0, 1, 0])
  const { list } = service(2001, 'order/Grab/takePageList', { take_tab: 3 }).data
  expect(list).toMatchObject([{ type: 2, order_dispatch: { button_data: { button: 2 } } }])
  const orders = Object.values(service.world.orders).filter(({ by, listener }) => by === 1004 && listener === 2001)
  expect(orders).toMatchObject([{ pay_status: 1, pay_price: 60, minutes: 30 }])
})
