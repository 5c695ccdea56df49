import { beforeEach, expect, test, vi } from 'vitest'
import { fakeService, openPageWith, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { type Conversation, nameOf, previewOf } from './conversation'
import { useRecommended } from './useRecommended'

const LIST = 'im/MarkUser/getPageList'
const SEARCH = 'mes/Message/searchV2'
const settled = () => vi.advanceTimersByTimeAsync(20)
const after = (ms: number, data: object) => () =>
  new Promise<{ data: object }>((done) => setTimeout(done, ms, { data }))

const row = (mark_id: number, number = 0, top = 0) =>
  ({ mark_id, mark_tid: 15, mark_fid: mark_id + 1000, mark: 'chat', number, top, title: `${mark_id}` }) as Conversation
const listed = (...rows: Conversation[]) => ({ list_data: { list: rows, count: rows.length }, unread_count: 0 })

let service: ReturnType<typeof fakeService>

beforeEach(() => {
  vi.useFakeTimers()
  signIn()
  service = fakeService({
    [LIST]: { data: listed(row(1), row(2, 3)) },
    'user/ImRead/getCount': { data: { msg_sun: 3, message_sun: 3 } },
  })
})

async function openTab() {
  const tab = await openPageWith('pages/recommended/recommended', useRecommended)
  await settled()
  return { tab, shown: () => tab.list.map(({ mark_id, number }) => [mark_id, number]) }
}

test('each show and each event reads the list once; without a token nothing is asked', async () => {
  const { tab, shown } = await openTab()
  expect([shown(), tab.counts.messages]).toEqual([
    [
      [1, 0],
      [2, 3],
    ],
    3,
  ])
  expect(service.asked(LIST)).toEqual([{ uid: 15, page: 1 }])

  events.emit('sockMessageCount', { type: 'message' })
  events.emit('pagesPushNewUser', { type: 'refresh' })
  await settled()
  expect(service.asked(LIST)).toHaveLength(2)

  await pages.push('pages/module_my/about')
  events.emit('sockMessageCount', { type: 'message' })
  await settled()
  expect(service.asked(LIST)).toHaveLength(2)

  $user.setUserInfoStorage(false)
  expect([shown(), tab.counts.messages]).toEqual([[], 0])
  await pages.back()
  await settled()
  expect(service.asked(LIST)).toHaveLength(2)
})

test('a conversation that cannot be read costs itself alone; of a list that cannot be read nobody hears that it is empty', async () => {
  const { tab, shown } = await openTab()
  const list = [null, '', { mark_id: 'x' }, { ...row(1), title: 7 }, { ...row(2), mark_id: '2', number: '4' }]
  service.answers[LIST] = { data: { list_data: { list, count: 5 } } }
  await tab.reload()
  expect([shown(), tab.list.map(nameOf)]).toEqual([
    [
      [1, 0],
      [2, 4],
    ],
    ['7', '2'],
  ])

  service.answers[LIST] = { data: { list_data: { list: ['x'], count: 1 } } }
  tab.clear()
  await tab.reload()
  expect(tab.state).toBe('failed')
  service.answers[LIST] = { data: [] }
  await tab.reload()
  expect([tab.state, tab.list]).toEqual(['ready', []])
})

test('a slow reply replaces neither a newer one nor what has been read meanwhile', async () => {
  const { tab, shown } = await openTab()
  service.answers[LIST] = after(500, listed(row(1, 9)))
  tab.reload()
  await settled()
  service.answers[LIST] = { data: listed(row(1, 1), row(2, 3)) }
  tab.reload()
  await vi.advanceTimersByTimeAsync(600)
  expect(shown()).toEqual([
    [1, 1],
    [2, 3],
  ])

  await pages.push('pages/module_my/about')
  events.emit('conversationRead', { mark_id: '2' })
  expect(shown()).toEqual([
    [1, 1],
    [2, 0],
  ])
})

test('a list that never came can be asked for again; one that is there stays', async () => {
  service.answers[LIST] = { code: 0, msg: '服务繁忙' }
  const { tab, shown } = await openTab()
  expect(tab.state).toBe('failed')
  service.answers[LIST] = { data: listed(row(1)) }
  await tab.reload()
  service.answers[LIST] = { code: 0, msg: '服务繁忙' }
  await tab.reload()
  expect([tab.state, shown()]).toEqual(['ready', [[1, 0]]])
})

test('searching waits for a rest in the typing, outlives news, and gives the list back', async () => {
  const { tab, shown } = await openTab()
  service.answers[SEARCH] = { data: { chat_list: [row(7)] } }
  tab.type('晚')
  await vi.advanceTimersByTimeAsync(300)
  tab.type('晚安 ')
  await vi.advanceTimersByTimeAsync(600)
  expect([shown(), service.asked(SEARCH)]).toEqual([[[7, 0]], [{ searchKey: '晚安' }]])

  events.emit('sockMessageCount', { type: 'message' })
  await settled()
  expect(shown()).toEqual([[7, 0]])

  tab.type('  ')
  await vi.advanceTimersByTimeAsync(600)
  events.emit('sockMessageCount', { type: 'message' })
  await settled()
  expect([shown(), service.asked(SEARCH).at(-1)]).toEqual([[[7, 0]], { searchKey: '晚安' }])

  service.answers[SEARCH] = { data: {} }
  tab.type('早')
  await vi.advanceTimersByTimeAsync(600)
  expect([shown(), tab.state]).toEqual([[], 'ready'])
  tab.leaveSearch()
  expect(shown()).toEqual([
    [1, 0],
    [2, 3],
  ])
})

test('a question names a conversation, not a place in the list; a refusal leaves it open', async () => {
  const { tab, shown } = await openTab()
  tab.actions.askToDelete(tab.list[0])
  service.answers[LIST] = { data: listed(row(2, 4), row(1)) }
  await tab.reload()
  service.answers['im/Mark/V2_delete'] = { code: 402, msg: '稍后再试' }
  await tab.actions.confirmDelete()
  expect([tab.actions.doomed, told()]).toEqual([1, '稍后再试'])

  service.answers['im/Mark/V2_delete'] = { msg: '删除成功' }
  service.answers[LIST] = { data: listed(row(2, 4)) }
  await tab.actions.confirmDelete()
  await settled()
  expect(service.asked('im/Mark/V2_delete').at(-1)).toEqual({ mark_id: 1, type: 1 })
  expect([tab.actions.doomed, told(), shown()]).toEqual([undefined, '删除成功', [[2, 4]]])
})

test('a deletion counts once the list has lost the row, also when its answer was lost', async () => {
  const { tab } = await openTab()
  service.answers['im/Mark/V2_delete'] = () => new Response('', { status: 502 })
  tab.actions.askToDelete(tab.list[0])
  await tab.actions.confirmDelete()
  expect(tab.actions.doomed).toBe(1)
  service.answers[LIST] = { data: listed(row(2, 3)) }
  await tab.actions.confirmDelete()
  expect([tab.actions.doomed, told()]).toEqual([undefined, '删除成功'])
})

test('a selection is kept by id over a reload, and deleted as one', async () => {
  const { tab } = await openTab()
  const { actions } = tab
  actions.startBatch()
  actions.tap(tab.list[0])
  service.answers[LIST] = { data: listed(row(3, 1), row(2), row(1)) }
  await tab.reload()
  expect([actions.selectedCount, actions.isAllSelected, actions.selected.has(1)]).toEqual([1, false, true])
  actions.selectAll()
  expect([actions.selectedCount, actions.isAllSelected]).toEqual([3, true])
  actions.tap(tab.list[0])
  actions.askToDeleteSelected()
  await actions.confirmDelete()
  expect(service.asked('im/Mark/V2_delete')).toEqual([{ mark_id: '2,1' }])
  expect(actions.isSelecting).toBe(false)
})

test.each([
  { top: 0, fields: { mark_id: 1, type: 2, topping_op: 1 }, toast: '置顶成功' },
  { top: 1, fields: { mark_id: 1, type: 3, topping_op: 0 }, toast: '取消成功' },
])('a row with top $top: $toast', async ({ top, fields, toast }) => {
  const { tab } = await openTab()
  const before = service.asked(LIST).length
  tab.actions.openPrompt(row(1))
  service.answers['im/Mark/topping'] = { code: 0, msg: '稍后再试' }
  await tab.actions.togglePin(row(1, 0, top))
  expect([tab.actions.prompted, told()]).toEqual([1, '稍后再试'])

  service.answers['im/Mark/topping'] = {}
  await Promise.all([1, 2].map(() => tab.actions.togglePin(row(1, 0, top))))
  expect([tab.actions.prompted, told()]).toEqual([undefined, toast])
  expect(service.asked('im/Mark/topping')).toEqual([fields, fields])
  expect(service.asked(LIST)).toHaveLength(before + 1)
})

test('a back ends what is open, then leads to the tab that the person came from', async () => {
  const { tab } = await openTab()
  tab.actions.startBatch()
  tab.actions.tap(tab.list[0])
  tab.actions.askToDeleteSelected()
  for (const left of [{ doomed: undefined, isSelecting: true }, { isSelecting: false }]) {
    systemBack()
    expect(tab.actions).toMatchObject(left)
  }
  storage.set('openRecommended', 'mind')
  systemBack()
  await settled()
  expect(pages.top?.path).toBe('pages/mind/mind')
})

test('notices stand above the conversations, and both go together; a search is about conversations alone', async () => {
  const latest = (id: number, more = {}) => ({ info: { id, timestamp: 1, text: '', ...more }, noReadCount: id })
  service.answers['mes/Message/getLastMsg'] = {
    data: {
      systemMsg: latest(1, { title: '一封信', message_type: 100, text: '<img src="/a.png">' }),
      orderMsg: { info: {}, noReadCount: 0 },
      helpMsg: latest(2, { text: '看<img src="/a.png">' }),
    },
  }
  const { tab } = await openTab()
  const names = () => tab.rows.map((row) => `${nameOf(row)} ${previewOf(row).text}`.trim())
  expect(names()).toEqual(['系统通知 一封信', '互动 [图文消息]', '1', '2'])

  tab.actions.startBatch()
  for (const place of [1, 3]) tab.actions.tap(tab.rows[place])
  tab.actions.askToDeleteSelected()
  await tab.actions.confirmDelete()
  expect(service.asked('im/Mark/V2_delete')).toEqual([{ mark_id: '2,helpMsg' }])

  service.answers[SEARCH] = { data: { chat_list: [row(7)] } }
  tab.type('晚')
  await vi.advanceTimersByTimeAsync(600)
  expect(names()).toEqual(['7'])
})

test('notices that come late push no conversation away from under a finger', async () => {
  const news = { systemMsg: { info: { id: 1, timestamp: 1, text: '一封信' }, noReadCount: 1 } }
  service.answers['mes/Message/getLastMsg'] = after(3000, news)
  const { tab } = await openTab()
  await vi.advanceTimersByTimeAsync(1000)
  const names = () => tab.rows.map((row) => `${nameOf(row)} ${previewOf(row).text}`.trim())
  expect(names()).toEqual(['系统通知', '订单通知', '互动', '1', '2'])
  await vi.advanceTimersByTimeAsync(3000)
  expect(names()).toEqual(['系统通知 一封信', '订单通知', '互动', '1', '2'])
  await pages.push('pages/module_my/about')
  expect(names()).toEqual(['系统通知 一封信', '1', '2'])
})

test('only what is chosen is marked as read, and a refusal leaves the question open', async () => {
  const { tab } = await openTab()
  const READ = 'mes/Message/upMessage'
  tab.isAskingToReadAll = true
  Object.assign(tab.reads, { messages: false, visits: false })
  await tab.readAll()
  expect(service.asked(READ)).toEqual([])

  tab.reads.visits = true
  service.answers[READ] = { code: 0, msg: '服务繁忙' }
  await tab.readAll()
  expect(tab.isAskingToReadAll).toBe(true)
  service.answers[READ] = {}
  await tab.readAll()
  expect([service.asked(READ), tab.isAskingToReadAll]).toEqual([[{ type: 1 }, { type: 1 }], false])
})
