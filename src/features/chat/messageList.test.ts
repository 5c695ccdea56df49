import { beforeEach, expect, test, vi } from 'vitest'
import { Kind } from './kinds'
import type { SavedMessage } from './message'
import { createMessageList } from './messageList'

const ME = 15
const PARTNER = 27
const NOW = 1_750_000_000

const me = { id: ME, nickname: '晚风', headimg: '/me.png' }
const partner = { id: PARTNER, nickname: '林溪', headimg: '/partner.png' }

beforeEach(() => {
  vi.useFakeTimers({ now: NOW * 1000 })
})

/** A message as the service lists it. */
function saved(mid: number, text = `text ${mid}`, more: Partial<SavedMessage> = {}): SavedMessage {
  return {
    mid,
    from: PARTNER,
    to: ME,
    type: Kind.Text,
    sub_type: 'message',
    content: text,
    urlcode: text,
    timestamp: NOW - 1000 + mid,
    is_read: 0,
    withdrawal_status: 0,
    ...more,
  }
}

const live = (content: string, mid?: number, timestamp = NOW) => ({ type: Kind.Text, content, mid, timestamp })

function openList(...mids: number[]) {
  const list = createMessageList(() => ({ me, partner }))
  if (mids.length) list.merge(mids.map((mid) => saved(mid)))
  return { list, shown: () => list.entries.map(({ mid, content }) => mid || content) }
}

test('two quick texts keep their order, and the second one failing takes away only itself', () => {
  const { list, shown } = openList(1)
  const first = list.addPending(live('好'))
  const second = list.addPending(live('好'))
  expect(shown()).toEqual([1, '好', '好'])

  list.removePending(second)
  list.complete(first, { mid: 2, content: '好' })
  expect(list.entries.map(({ key, mid }) => [key, mid]).at(-1)).toEqual([first, 2])
  expect(shown()).toEqual([1, 2])
})

test("the partner's message stands above own ones that are not saved yet, and after the save in the service's order", () => {
  const { list, shown } = openList(1)
  const early = list.addPending(live('先写的'))
  const late = list.addPending(live('后写的'))
  const last = list.addPending(live('最后写的'))
  list.receive(live('来信', 4), false)
  expect(shown()).toEqual([1, 4, '先写的', '后写的', '最后写的'])

  list.complete(late, { mid: 3 })
  list.complete(early, { mid: 2 })
  list.complete(last, { mid: 5 })
  expect(shown()).toEqual([1, 2, 3, 4, 5])
})

test('a frame that was overtaken by a later one finds its place, a repeated one adds nothing', () => {
  const { list, shown } = openList(1)
  expect(list.receive(live('c', 3), false)).toBe(true)
  expect(list.receive(live('b', 2), false)).toBe(true)
  expect(list.receive(live('c', 3), false)).toBe(false)
  expect(shown()).toEqual([1, 2, 3])
})

test('who writes more than a page holds keeps all of it', () => {
  const { list, shown } = openList(1)
  for (const mid of [2, 3, 4]) list.receive(live(`text ${mid}`, mid), true)
  list.merge([3, 4].map((mid) => saved(mid)))
  expect(shown()).toEqual([1, 2, 3, 4])
})

test('what was said before the first page came stands behind it', () => {
  const { list, shown } = openList()
  const answered = list.addPending(live('在吗'))
  const waiting = list.addPending(live('睡了吗'))
  list.complete(answered, { mid: 4 })
  list.receive(live('在', 5), false)
  list.merge([saved(2), saved(3, '睡了吗', { from: ME })])
  expect(shown()).toEqual([2, 3, 4, 5, '睡了吗'])
  expect(list.find(waiting)?.isPending).toBe(true)
})

test('what was saved in another order than it was written, before the first page came, stands once', () => {
  const { list, shown } = openList()
  const [voice, text] = ['语音', '在吗'].map((content) => list.addPending(live(content)))
  list.complete(text, { mid: 2 })
  list.complete(voice, { mid: 3 })
  list.merge([1, 2, 3].map((mid) => saved(mid, undefined, { from: ME })))
  expect(shown()).toEqual([1, 3, 2])
})

test('the newest page brings what was missed to its place and moves nothing that is shown', () => {
  const { list, shown } = openList(3, 4)
  list.receive(live('text 7', 7), false)
  const keys = list.entries.map(({ key }) => key)
  const pending = list.addPending(live('还没发出'))

  list.merge([2, 3, 4, 5, 6, 7].map((mid) => saved(mid)))
  expect(shown()).toEqual([2, 3, 4, 5, 6, 7, '还没发出'])
  expect(list.entries.filter(({ key }) => keys.includes(key)).map(({ mid }) => mid)).toEqual([3, 4, 7])
  expect(list.find(pending)?.isPending).toBe(true)
})

test('pages join in whatever order they come', () => {
  const { list, shown } = openList(11, 12)
  list.receive(live('text 19', 19), false)
  const recalled = { withdrawal_status: 1 } as const
  list.merge([17, 18, 19].map((mid) => saved(mid)))
  list.merge([12, 13, 14].map((mid) => saved(mid)))
  list.merge([saved(14), saved(15, '', recalled), saved(16), saved(17)])
  list.merge([saved(9), saved(10, '', recalled)])
  // Of what was recalled unseen only the history knows.
  expect(shown()).toEqual([9, 10, 11, 12, 13, 14, 16, 17, 18, 19])
})

test('a message that the page brings before its own reply stands once', () => {
  const { list, shown } = openList(1)
  const answered = list.addPending(live('1 < 2'))
  const cleaned = list.addPending(live('我的电话是 138'))
  const own = { from: ME, timestamp: NOW }
  list.merge([saved(1), saved(2, '1 &lt; 2', own), saved(3, '我的电话是 ***', own)])
  expect(shown()).toEqual([1, 2, 3, '我的电话是 138'])
  list.complete(answered, { mid: 2, content: '1 &lt; 2' })
  list.complete(cleaned, { mid: 3, content: '我的电话是 ***' })
  expect(shown()).toEqual([1, 2, 3])
  expect(list.entries[2].content).toBe('我的电话是 ***')
  expect(list.entries.some(({ isPending }) => isPending)).toBe(false)
})

test('equal texts are as many messages, in whatever order page and replies bring them and whatever the phone takes for the time', () => {
  const { list, shown } = openList()
  const own = { from: ME, timestamp: NOW }
  list.merge([saved(1, '好', own)])
  const isAhead = live('好', undefined, NOW + 600)
  const keys = [isAhead, isAhead, isAhead].map(list.addPending)
  list.merge([saved(1, '好', own), saved(2, '好', own), saved(3, '好', own)])
  expect(shown()).toEqual([1, 2, 3, '好'])
  for (const [place, mid] of [4, 2, 3].entries()) list.complete(keys[place], { mid, content: '好' })
  expect(shown()).toEqual([1, 4, 2, 3])
})

test('what was said before the first page came is none of that page, but may stand on the next', () => {
  const { list, shown } = openList()
  const own = { from: ME, timestamp: NOW }
  list.addPending(live('在吗'))
  list.merge([saved(1, '在吗', own)])
  expect(shown()).toEqual([1, '在吗'])
  list.merge([saved(1, '在吗', own), saved(2, '在吗', own)])
  expect(shown()).toEqual([1, 2])
})

test('a page changes what is shown: read, recalled with every quote of it, paid, coupon taken', () => {
  const card = { title: '语音倾诉', money: 30, type: 0 }
  const offer = (type: number) => encodeURIComponent(JSON.stringify({ ...card, type }))
  const coupon = (button: number) => ({ coupon: { id: 9, price: 5, button }, related_id: 9 })
  const quote = { mid: 1, type: Kind.Text, content: 'text 1', nickname: '林溪' }
  const page = [
    saved(1),
    saved(2, 'a', { type: Kind.Quote, quote_content: quote }),
    saved(3, 'b', { type: Kind.Quote, quote_content: quote }),
    saved(4, offer(0), { type: Kind.Order }),
    saved(5, '优惠券', { type: Kind.Coupon, ...coupon(1) }),
    saved(6, '%', { type: Kind.Order }),
    saved(7, offer(0), { type: Kind.Order }),
  ]
  const { list } = openList()
  list.merge(page)
  list.merge([
    saved(1, '', { withdrawal_status: 1, withdrawal_time: NOW }),
    { ...page[1], is_read: 1 },
    page[2],
    saved(4, offer(1), { type: Kind.Order }),
    saved(5, '优惠券', { type: Kind.Coupon, ...coupon(2) }),
    saved(7, JSON.stringify(card), { type: Kind.Order }),
    saved(8, '', { urlcode: '' }),
  ])

  const [recalled, quoting, alsoQuoting, order, gift, broken, unpaid, ...more] = list.entries
  expect(recalled).toMatchObject({ mid: 1, withdrawal_status: 1 })
  expect([quoting.is_read, quoting.quote_content?.content, alsoQuoting.quote_content?.content]).toEqual([1, '', ''])
  expect([order._order, unpaid._order]).toEqual([{ ...card, type: 1 }, card])
  expect(gift.coupon?.button).toBe(2)
  expect(broken._order).toBeUndefined()
  expect(more).toEqual([])
})

test('whoever has read a message has read all before it, and none that came after', () => {
  const { list } = openList()
  const marksAfter = (...read: number[]) => {
    list.merge([1, 2, 3, 4].map((mid) => saved(mid, '在吗', { from: ME, is_read: read.includes(mid) ? 1 : 0 })))
    return list.entries.map(({ is_read }) => is_read)
  }
  expect([marksAfter(), marksAfter(3)]).toEqual([
    [0, 0, 0, 0],
    [1, 1, 1, 0],
  ])
})

test('times: a page labels from one label to the next, new messages look at the one before', () => {
  const at = [0, 59, 61]
  const { list: loaded } = openList()
  loaded.merge(at.map((seconds) => saved(seconds + 1, 'x', { timestamp: NOW + seconds })))
  const { list: received } = openList()
  for (const seconds of at) received.receive(live('x', seconds + 1, NOW + seconds), false)

  expect(loaded.entries.map(({ showTime }) => showTime)).toEqual([true, false, true])
  expect(received.entries.map(({ showTime }) => showTime)).toEqual([true, false, false])
})
