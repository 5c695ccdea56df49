// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

/**
 * Asks for 100 at once, so that the cast fits on one page; `fields` can override that.
 */
const visitorsOf = (service: ReturnType<typeof ask>, me: number, fields: object = {}) =>
  service(me, 'mes/Message/getVisitors', { limit: 100, ...fields }).data.list as { fans_id: number; status: number }[]

test('a listener finds visitors by what they still need; who enters the chat from there has seen the visit', () => {
  const service = ask()
  const ids = (fields: object) => visitorsOf(service, 27, fields).map(({ fans_id }) => fans_id)
  // 27 has seven visits in the cast, and 15 is the only buyer among them.
  const [all, open, without, buyers] = [{}, { reply_status: 1 }, { order_status: 1 }, { order_status: 2 }].map(ids)
  expect([all.length, buyers]).toEqual([7, [15]])
  expect(open).toEqual([1009, 1006, 1004, 1007])
  expect(without).toEqual(all.filter((id) => id !== 15))

  const { mark_id } = service(27, 'im/Mark/verify', { fid: 1009 }).data
  // The first row is the visit of 1009, the latest one and still unseen.
  const isSeen = () => visitorsOf(service, 27)[0].status
  // Entering the chat by another way must leave the visit unseen, so this is tried first.
  service(27, 'im/Mark/init', { mark_id, is_visitor: 0 })
  expect(isSeen()).toBe(0)
  service(27, 'im/Mark/init', { mark_id, is_visitor: 1 })
  expect(isSeen()).toBe(1)
})

test('in the crowd visitors and conversations go on for several pages', () => {
  const service = ask('crowd')
  for (const me of [15, 27]) {
    // 160 from the crowd and 3 or 7 from the cast leave 63 or 67 for the second page.
    expect(visitorsOf(service, me, { page: 2 }).length).toBeGreaterThan(60)
    expect(service(me, 'im/MarkUser/getPageList', { page: 3 }).data.list_data.list.length).toBeGreaterThan(5)
  }
})
