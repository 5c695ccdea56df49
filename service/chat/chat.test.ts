// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

/**
 * Whatever is given in `more` replaces the defaults, the conversation included.
 */
const write = (world: ReturnType<typeof ask>, me: number, more: object) =>
  world(me, 'im/Chat/create', { mark_id: 903, type: 1, conten: '在吗', ...more })

test('a saved message reaches its receiver alone, a picture also comes back to its sender', () => {
  const world = ask()
  // The fid names 2001, yet the frame goes to 27: the receiver follows from the conversation and
  // not from what the sender claims.
  write(world, 15, { fid: 2001 })
  expect(world.frames).toEqual([[27, { type: 'message', tid: 15, fid: 27 }]])
  // Emptied in place, so the next check sees only the frames of the picture.
  world.frames.length = 0
  const { onId } = write(world, 27, { type: 2, conten: '/uploads/img/a.png' }).data
  expect(world.frames).toEqual([
    [15, { type: 'message', tid: 27, fid: 15 }],
    [27, { type: 'refresh', typed: 2, msg: '/uploads/img/a.png', tid: 27, fid: 15, push_mid: onId }],
  ])
})

test('a stranger gets nothing out of or into a conversation', () => {
  const world = ask()
  // 1001 is no member of 903, and each of these paths has to refuse with 0.
  const paths = [
    'im/Chat/getPageListV2',
    'im/Chat/create',
    'im/Mark/getV2FriendData',
    'im/Mark/getMarkData',
    'im/chat/clear',
  ]
  for (const path of paths) expect(world(1001, path, { mark_id: 903, type: 1, conten: '在吗' }).code, path).toBe(0)
  // 90345 is the newest message of 903, which has 45. Id 0 below stands for nobody signed in, and
  // that gives 401 instead of 0.
  expect(world(1001, 'im/Chat/withdraw', { id: 90345 }).code).toBe(0)
  expect(world(0, 'im/Chat/getPageListV2', { mark_id: 903 }).code).toBe(401)
  expect(world.frames).toEqual([])
})

test('pages of messages lead back to the first one without doubles or gaps', () => {
  const world = ask()
  // Page 1 holds the newest messages, and within a page the oldest stands first. 45 messages make
  // 20, 20 and 5.
  const pages = [1, 2, 3].map((page) => world(15, 'im/Chat/getPageListV2', { mark_id: 903, page, limit: 20 }).data.list)
  expect(pages.map((list) => list.length)).toEqual([20, 20, 5])
  // Turning the pages round puts all messages in order of time. It also changes `pages` itself, so
  // pages[2] below is the newest page, the one that shows every kind of message.
  const mids = pages.reverse().flatMap((list) => list.map(({ mid }: { mid: number }) => mid))
  expect(mids).toEqual(Array.from({ length: 45 }, (_, at) => 90301 + at))
  const kinds = new Set(pages[2].map(({ type }: { type: number }) => type))
  expect([...(kinds as Set<number>)].sort((a, b) => a - b)).toEqual([1, 2, 3, 4, 7, 8, 9, 10, 11, 12, 13, 14])
})

test('what was recalled leaves the partner’s list and every quote of it', () => {
  const world = ask()
  const { onId } = write(world, 15, { conten: '别看<b>"我"</b>😀' }).data
  write(world, 27, { type: 12, quote_id: onId, conten: '看到了' })
  const last = (me: number) => world(me, 'im/Chat/getPageListV2', { mark_id: 903 }).data.list.slice(-2)
  // Markup is escaped and the emoji turned into the number of its code point, so both lists show
  // text only.
  expect(last(27)[0].content).toBe('别看&lt;b&gt;&quot;我&quot;&lt;/b&gt;&#128512;')
  expect(last(27)[1].quote_content.content).toBe(last(27)[0].content)

  // Only the writer can recall a message; the partner's attempt fails and must leave it as it was
  // for the next step.
  expect(world(27, 'im/Chat/withdraw', { id: onId }).code).toBe(0)
  world.frames.length = 0
  expect(world(15, 'im/Chat/withdraw', { id: onId }).code).toBe(1)
  expect(world.frames.map(([to]) => to)).toEqual([15, 27])
  // The partner gets the message emptied but still in its place, and the quote of it is emptied as
  // well. The writer goes on seeing the text.
  expect(last(27)[0]).toMatchObject({ withdrawal_status: 1, content: '', urlcode: '', nickname: '晚风' })
  expect(last(27)[1].quote_content.content).toBe('')
  expect(last(15)[0].content).toContain('别看')
})

test('the list and its counts follow what is written, read, pinned and deleted', () => {
  const world = ask()
  const rows = (me: number) => world(me, 'im/MarkUser/getPageList', { page: 1 }).data.list_data.list
  const unread = (me: number) => world(me, 'user/ImRead/getCount').data.message_sun
  expect(rows(15)[0]).toMatchObject({ mark_id: 903, number: 2, title: '林知夏' })
  // The two newest lines from 27 in the cast are unread.
  expect(unread(15)).toBe(2)
  world(15, 'im/MarkUser/updateRead', { mark_id: 903 })
  expect(unread(15)).toBe(0)

  // The request says tid 15, but 16 is signed in, and the address is made out to 16. Until
  // something is written, the new conversation stays out of the partner's list.
  const { url, mark_id } = world(16, 'im/Mark/verify', { tid: 15, fid: 27 }).data
  expect(url).toBe(`/chat/16/27/${mark_id}`)
  expect(rows(16)[0]).not.toHaveProperty('chat_id')
  expect(rows(27).map((row: { mark_id: number }) => row.mark_id)).not.toContain(mark_id)
  world(16, 'im/Chat/create', { mark_id, type: 1, conten: '你好' })
  expect(rows(27)[0]).toMatchObject({ mark_id, number: 1, content: '你好' })

  // The pin lifts 907 above conversations with newer messages.
  world(27, 'im/Mark/topping', { mark_id: 907, type: 2, topping_op: 1 })
  expect(rows(27)[0].mark_id).toBe(907)
  // Several conversations can go in one request, separated by commas. Even the pinned one
  // disappears, but only for 27: 16 keeps the whole talk.
  world(27, 'im/Mark/V2_delete', { mark_id: `${mark_id},907` })
  expect(rows(27).map((row: { mark_id: number }) => row.mark_id)).toEqual([903, 906])
  expect(rows(16)[0].content).toBe('你好')
  world(16, 'im/Chat/create', { mark_id, type: 1, conten: '还在吗' })
  expect(rows(27)[0]).toMatchObject({ mark_id, number: 1 })
  // A new message brings the deleted conversation back to 27, with that message alone; what stood
  // before the deletion stays hidden.
  expect(world(27, 'im/Chat/getPageListV2', { mark_id }).data.list).toHaveLength(1)
})
