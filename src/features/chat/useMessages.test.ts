import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { ann, fakeService, lea, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { Kind } from './kinds'
import type { SavedMessage } from './message'
import { useMessages } from './useMessages'

const LIST = 'im/Chat/getPageListV2'
const READ = 'im/MarkUser/updateRead'

let service: ReturnType<typeof fakeService>
/** What the service has kept of the conversation. */
let saved: SavedMessage[]
/** This page does not come. */
let lostPage: number | undefined
/** The service leaves this message out of its page. */
let leftOut: number | undefined

/** So many new messages. */
function say(count: number, from = lea.id) {
  for (let at = 0; at < count; at++) {
    const mid = saved.length + 1
    const to = from === ann.id ? lea.id : ann.id
    const text = { type: Kind.Text, content: `text ${mid}`, urlcode: `text ${mid}`, timestamp: mid }
    saved.push({ mid, from, to, sub_type: 'message', is_read: 0, withdrawal_status: 0, ...text })
  }
}

beforeEach(() => {
  saved = []
  lostPage = leftOut = undefined
  signIn()
  service = fakeService(
    {
      [LIST]({ fields }) {
        if (fields.page === lostPage) return new Response('', { status: 502 })
        const end = Math.max(0, saved.length - (fields.page - 1) * fields.limit)
        const page = saved.slice(Math.max(0, end - fields.limit), end).filter(({ mid }) => mid !== leftOut)
        return page.length ? { data: { list: structuredClone(page) } } : { code: 0, msg: '没有更多了' }
      },
      [READ]() {
        for (const message of saved) if (message.to === ann.id) message.is_read = 1
        return {}
      },
    },
    { session: $user },
  )
})

function open(isSeen = () => true) {
  const room = reactive({ mark_id: '903', userinfo: ann, to_userinfo: lea })
  const nothing = () => {}
  const isTrue = () => true
  const hands = { isSeen, isAtEnd: isTrue, toBottom: nothing, readRecord: nothing, readOrders: nothing }
  const chat = useMessages(room, hands)
  const asked = () => service.asked(LIST).map(({ page }) => page)
  return { chat, asked, shown: () => chat.list.entries.map(({ mid }) => mid) }
}

const upTo = (last: number, first = 1) => Array.from({ length: last - first + 1 }, (_, at) => first + at)

test('all that is unread is read, page by page, before it is marked, also where one is left out of a page', async () => {
  say(50)
  leftOut = 40
  for (const message of saved.slice(0, 15)) message.is_read = 1
  const { chat, asked, shown } = open()
  await chat.readChanges()
  const newest = [...upTo(39, 31), ...upTo(50, 41)]
  expect([shown(), service.asked(READ)]).toEqual([newest, []])
  await settled()
  expect([shown(), asked(), service.asked(READ)]).toEqual([[...upTo(30, 11), ...newest], [1, 2], [{ mark_id: '903' }]])
})

test('after a long silence everything that was missed joins the talk before it, also when a page fails on the way', async () => {
  say(25)
  const { chat, asked, shown } = open()
  await chat.readChanges()
  await settled()
  say(45)
  lostPage = 2
  service.sent.length = 0
  await chat.readChanges()
  await settled()
  const gap = chat.list.entries.find(({ key }) => key === chat.gapBefore.value)
  expect([shown(), gap?.mid, service.asked(READ)]).toEqual([[...upTo(25), ...upTo(70, 51)], 51, []])

  lostPage = undefined
  say(1)
  service.sent.length = 0
  await chat.readNews()
  await settled()
  expect([shown(), chat.gapBefore.value, asked()]).toEqual([upTo(71), undefined, [1, 2, 3, 4]])
  expect(service.asked(READ)).toHaveLength(1)
})

test('what a weak network has kept back is asked for again: news, and that they have been read', async () => {
  vi.useFakeTimers()
  say(1)
  const { chat, shown } = open()
  await chat.readNews()
  await settled()

  say(1)
  lostPage = 1
  await chat.readNews()
  lostPage = undefined
  const mark = service.answers[READ]
  service.answers[READ] = new Response('', { status: 502 })
  await settled(2500)
  expect([shown(), saved[1].is_read]).toEqual([[1, 2], 0])
  service.answers[READ] = mark
  await settled(4500)
  expect(saved[1].is_read).toBe(1)
})

test('a service that stays busy is asked a few times, and not complained of for ever', async () => {
  vi.useFakeTimers()
  say(1)
  service.answers[READ] = new Response('', { status: 503 })
  await open().chat.readChanges()
  await settled(60_000)
  expect(service.asked(READ)).toHaveLength(3)
})

test('more than a page of news that came while nobody looked is read once somebody does', async () => {
  let isSeen = false
  say(25)
  const { chat } = open(() => isSeen)
  await chat.readNews()
  await settled()
  expect(service.asked(READ)).toEqual([])
  isSeen = true
  await chat.readChanges()
  await settled()
  expect(service.asked(READ)).toHaveLength(1)
})

test('a change reaches all that is shown, a burst of texts costs the newest page, and once more what came during that', async () => {
  say(20)
  say(40, ann.id)
  const { chat, asked, shown } = open()
  chat.list.merge(saved)
  await chat.readChanges()
  await settled()
  service.sent.length = 0

  say(1)
  for (const message of saved) message.is_read = 1
  await Promise.all(Array.from({ length: 50 }, chat.readNews))
  await settled()
  expect([asked(), service.asked(READ).length, shown()]).toEqual([[1, 1], 2, upTo(61)])
  expect(chat.list.entries.filter(({ isMy, is_read }) => isMy && !is_read)).toEqual([])

  Object.assign(saved[2], { withdrawal_status: 1, content: '', urlcode: '' })
  await chat.readChanges()
  await settled()
  expect(chat.list.entries[2]).toMatchObject({ mid: 3, withdrawal_status: 1 })
  expect(shown()).toEqual(upTo(61))
})

test('whoever reads back gets each message once while new ones shift the pages; back at the end, a change lets go of it', async () => {
  say(70, ann.id)
  const { chat, asked, shown } = open()
  await chat.readChanges()
  await chat.older.more()
  expect(shown()).toEqual(upTo(70, 31))

  say(25, ann.id)
  lostPage = 3
  service.sent.length = 0
  await chat.older.more()
  expect([chat.older.state, shown()]).toEqual(['failed', upTo(70, 31)])
  lostPage = undefined
  await chat.older.more()
  expect([chat.older.state, shown(), asked()]).toEqual(['ready', upTo(70, 16), [3, 3, 4]])
  await chat.older.more()
  expect([chat.older.state, shown()]).toEqual(['ready', upTo(70)])
  await chat.older.more()
  expect([chat.older.state, shown()]).toEqual(['end', upTo(70)])

  service.sent.length = 0
  await chat.readChanges()
  await settled()
  expect([chat.older.state, shown(), asked()]).toEqual(['ready', upTo(95, 36), [1, 2, 3]])
})
