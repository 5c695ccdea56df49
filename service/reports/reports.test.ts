// @vitest-environment node
import { expect, test } from 'vitest'
import type { Person } from '../engine/world'
import { hasBlocked } from '../relations'
import { findPerson } from '../relations/unknown'
import { ask } from '../testing'

/** 15 about 27, with messages of their conversation. */
const report = {
  reported_uid: 27,
  scene_id: 10,
  content_id: '903',
  issue_type_id: 1,
  description: '骂人',
  contact_type: 1,
  contact: '12345',
  images: '/uploads/upload/1.png',
}

/** 27, where they have written without a name. */
const UNKNOWN = 90_000_999

/**
 * Starts a fresh service in which UNKNOWN stands for 27, and picks two ordinary messages of
 * conversation 903, since readReport accepts no other sub_type as evidence.
 */
function open() {
  const service = ask()
  service.world.unknown[UNKNOWN] = 27
  const [first, second] = service.world.conversations[903].messages.filter(({ sub_type }) => sub_type === 'message')
  return { service, chat_ids: `${first.mid},${second.mid}` }
}

// Each case spoils one field of an otherwise valid report. In the last one UNKNOWN does resolve to
// 27, a member of the conversation, yet it must be refused: acceptance would confirm the guess.
test.each([
  ['messages of another conversation', { chat_ids: String(ask().world.conversations[55].messages[0].mid) }],
  ['another conversation', { content_id: '55' }],
  ['pictures that nobody has sent', { images: 'https://elsewhere.example/1.png' }],
  ['oneself', { reported_uid: 15 }],
  ['a guess who it is', { reported_uid: UNKNOWN }],
])('%s cannot be handed in', (_, wrong) => {
  const { service, chat_ids } = open()
  // The wrong field is spread last so that it replaces the valid one.
  expect(service(15, 'user/Report/create', { ...report, chat_ids, ...wrong })).toMatchObject({ code: 0 })
})

test('the answer reaches the author and nobody else, and leads to the progress', () => {
  const { service, chat_ids } = open()
  const { order_id } = service(15, 'user/Report/create', { ...report, chat_ids }).data
  // The report that the service starts with is already reviewed, so the new one is the only one
  // pending.
  expect(service(15, 'user/Report/getMyReport').data).toMatchObject({ review_status_pending: 1 })
  // Even the person reported is refused, as details are open to the author alone.
  expect(service(27, 'user/Report/getDetails', { order_id }).code).toBe(0)

  service.control('review', { kind: 'report', id: order_id, result: 1, msg: '已警告对方' })
  // The earlier report was seen already, so just the new answer counts as unread.
  expect(service(15, 'user/Report/getMyReport').data.review_status_approved_unread).toBe(1)
  const { data } = service(15, 'user/Report/getDetails', { order_id }).data
  expect(data).toMatchObject({ review_status: 2, platform_reply: '已警告对方', chat_ids })
  expect(service.world.notices.at(-1)).toMatchObject({
    to: 15,
    text: '已警告对方',
    jump_param: { url: expect.stringContaining(order_id) },
  })
  // Once it has been reviewed, a report can no longer be withdrawn.
  expect(service(15, 'user/Report/withdraw', { order_id }).code).toBe(0)
})

type Entry = { uid: number; id?: number; help_id?: number; type?: number; chatShow?: boolean }

// Each case gives a scene and a way to find an entry whose author is shown to 27 without a name.
// Neither scene is 10, so no chat messages are needed as evidence.
test.each<[string, number, (service: ReturnType<typeof ask>) => Entry | undefined]>([
  [
    'an evaluation',
    7,
    (service) => service(27, 'order/Evaluate/details', { uid: 27 }).data.list.find(({ type }: Entry) => type === 2),
  ],
  [
    'a post',
    11,
    (service) =>
      service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' }).data.find(({ chatShow }: Entry) => !chatShow),
  ],
])('whoever reports %s without a name, and blocks its author, never reads one', (_, scene_id, find) => {
  const { service } = open()
  const { uid, id, help_id } = find(service) ?? { uid: 0 }
  // A function, because it is asked again after the block: is_black has to go from 0 to 1 while
  // the name stays hidden.
  const asked = () => service(27, 'user/Report/getReportedUserData', { reported_uid: uid }).data
  expect(asked()).toEqual({ user: { nickname: '匿名用户', headimg: '', number: '' }, is_black: 0 })
  // An entry with a help_id is reported by that, others by their own id.
  const anonymous = { ...report, reported_uid: uid, scene_id, content_id: String(help_id ?? id) }
  expect(service(27, 'user/Report/create', anonymous).code).toBe(1)
  service(27, 'user/Blacklist/create', { blacklist_id: uid, status: 1 })
  const blocked = service(27, 'user/Blacklist/getList').data
  // The blacklist gives back the id that was sent, not the one of the real person.
  expect([asked().is_black, blocked[0].id]).toEqual([1, uid])
  // Nor by looking where somebody shows as blocked.
  expect(hasBlocked(service.world.people[27], findPerson(service.world, uid) as Person)).toBe(false)
  // The report list and the blacklist are two more places where the real nickname could show.
  const names = [
    service(27, 'user/Report/getPageList', { review_status: 1 }).data.list[0].reported.nickname,
    blocked[0].name,
  ]
  expect(names).toEqual(['匿名用户', '匿名用户'])
})
