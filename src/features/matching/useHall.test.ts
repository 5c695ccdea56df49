import { beforeEach, expect, test } from 'vitest'
import { readAs } from '@/common/api/shape'
import { lea, openStill, settled, signIn, told } from '@/common/testing'
import { events } from '@/platform/events'
import { HallEntry, toRow } from './hallRow'
import { useHall } from './useHall'

const HALL = 'pages/module_home/matching/orderHall'
const LIST = 'order/Grab/takePageList'
const SIGN_UP = 'order/Grab/grab'

const request = (order_id: number, more = {}) => ({
  type: 1,
  order_id,
  match_order: { count_down: 1000, cate: '失恋分手', uid: 15, button_data: { button: 1 }, ...more },
})
const dispatch = { type: 2, order_id: 9, order_dispatch: { title: '派单', button_data: { button: 1 } } }

beforeEach(() => signIn(lea))

async function open(list: object[], signUp = {}, tab?: string) {
  const answers = { [LIST]: { data: { list, count: list.length } }, [SIGN_UP]: { data: {}, ...signUp } }
  const { page: hall, asked, ...service } = await openStill(HALL, useHall, answers, tab ? { tab } : {})
  await settled()
  return { hall, asked, tabs: () => asked(LIST).map(({ take_tab }) => take_tab), ...service }
}

test('the hall is read once at its opening, and again when there is news', async () => {
  const { hall, asked, answers, tabs } = await open([request(1)], {}, '2')
  expect(asked(LIST)).toMatchObject([{ page: 1, limit: 20, take_tab: 3 }])
  answers[LIST] = { data: { list: [request(2), request(1)], count: 2 } }
  events.emit('match_take', { type: 'match_take' })
  await settled()
  expect([tabs(), hall.list.items.map(({ order_id }) => order_id)]).toEqual([
    [3, 3],
    [2, 1],
  ])

  // What did not come is asked for again.
  answers[LIST] = new Response('', { status: 502 })
  events.emit('match_take', { type: 'match_take' })
  await settled(2500)
  expect([tabs().length, hall.list.items.length]).toEqual([4, 2])
})

test.each([
  [request(1), '报名成功', 2],
  [dispatch, '抢单成功', 3],
])('who signs up is told, and then sees it on its tab', async (entry, text, tab) => {
  const { hall, asked, tabs } = await open([entry])
  hall.signUp(hall.list.items[0])
  hall.signUp(hall.list.items[0])
  await settled()
  expect([asked(SIGN_UP), told(), tabs()]).toMatchObject([[{ order_id: entry.order_id }], text, [1]])
  await settled(1000)
  expect(tabs()).toEqual([1, tab])
})

test('who has signed up without an answer finds out', async () => {
  const { hall, answers, tabs } = await open([request(1), request(2)])
  answers[SIGN_UP] = () => new Response('', { status: 502 })
  await hall.signUp(hall.list.items[0])
  await settled()
  expect([hall.tab, told()]).toEqual([0, '网络没有响应，请检查后再试'])

  answers[LIST] = { data: { list: [request(2)], count: 1 } }
  await hall.signUp(hall.list.items[0])
  await settled()
  expect([hall.tab, tabs()]).toEqual([1, [1, 1, 1, 2]])
})

test('who sells no minutes is asked to, whatever the code; a request that is gone leaves the list', async () => {
  const { hall, answers, tabs } = await open([request(1)], { code: 2, data: { minute_status: true } })
  await hall.signUp(hall.list.items[0])
  expect([hall.needsMinutes, told()]).toEqual([true, undefined])

  answers[SIGN_UP] = { code: 0, msg: '用户已取消发单' }
  await hall.signUp(hall.list.items[0])
  await settled()
  expect([told(), tabs()]).toEqual(['用户已取消发单', [1, 1]])
})

test.each([
  [1, '报名剩余时间', '立即报名', 'signUp'],
  [2, '报名剩余时间', '等待用户选择', undefined],
  [3, '报名剩余时间', '未被选中', undefined],
  [4, '报名剩余时间', '已取消', undefined],
  [5, '已成交', '前往倾听', 'talk'],
])('a request in state %i reads "%s" and offers "%s"', (button, state, label, action) => {
  const entry = readAs(HallEntry, request(1, { button_data: { button }, price_data: { price: '' } }))
  const row = entry && toRow(entry)
  expect(row).toMatchObject({ state, label, price: {} })
  expect(row?.action).toBe(action)
})

test('who has won a request reaches its user, also when nothing is shown of them', async () => {
  const { hall, asked } = await open([request(1, { button_data: { button: 5 } })])
  await hall.talk(hall.list.items[0])
  expect(asked('im/Mark/verify')).toMatchObject([{ fid: 15 }])
})
