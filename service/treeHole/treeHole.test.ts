/*
 * Plays several people against one service and checks what each of them is told about posts, above
 * all about those without a name. Each world comes from its own `ask()`, so nothing carries over
 * between them. One test follows a nameless post through answers, replies, likes and deletion, one
 * compares two whole worlds, and one has a post wait until it is let through.
 */
import { expect, test, vi } from 'vitest'
import { subjects } from '../subjects'
import { ask } from '../testing'

test('an anonymous author is known to nobody, in no list and no reply; likes and replies find them all the same', async () => {
  const service = ask()
  const secret = { conten: '没有人知道我在哪', type: 1, help_cate_id: 4, photo: [] }
  await service(15, 'helps/Help/create', secret)
  const [post] = (await service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' })).data
  expect(post).toMatchObject({ conten: secret.conten, nickname: '匿名用户', chatShow: false })

  const details = { id: post.help_id, type: 'find' }
  await service(27, 'helps/HelpComments/create', { help_id: post.help_id, conten: '我在听', type: 1 })
  const [answer] = (await service(15, 'helps/Help/index', details)).data.comments
  const beneath = { help_id: post.help_id, comments_id: answer.comments_id, type: 1 }
  await service(15, 'helps/HelpCommentsReply/create', { ...beneath, fid: 27, conten: '谢谢' })
  // 1001 knows the author only by the `uid` that the list has shown. This must come after the
  // reply of 15: `fid` is looked up among those who already speak beneath the answer, and before
  // that only 27 does.
  await service(1001, 'helps/HelpCommentsReply/create', { ...beneath, fid: post.uid, conten: '抱抱' })

  for (const viewer of [27, 1001]) {
    const shown = JSON.stringify(await service(viewer, 'helps/Help/index', details))
    // Without this a reply that got lost would pass the next check as well.
    expect(shown).toContain('谢谢')
    // The `\b` ends the number, so that a uid like 150 is not taken for 15.
    expect(shown).not.toMatch(/"uid":15\b|晚风|head\/15\./)
  }
  // Whose answer the author likes learns it, and not by whom; nor does it come out once the post has gone.
  await service(15, 'helps/HelpCommentsLike/create', { type: 1, comments_id: answer.comments_id })
  const liked = async () => (await service(27, 'helps/Help/getMyHelpList', { tabactive: 2, page: 1 })).data[0]
  expect((await liked()).nickname).toBe('匿名用户')
  await service(15, 'helps/Help/delete', { id: post.help_id, biao: 1 })
  expect((await liked()).nickname).toBe('匿名用户')
  // A post written after the deletion must not get the old id. Otherwise the answer of 27, which
  // is still stored under that id, would count as one of its own.
  await service(1001, 'helps/Help/create', { ...secret, type: 0 })
  const [next] = (await service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' })).data
  expect([next.help_id === post.help_id, next.count]).toEqual([false, 0])

  const { notices } = service.world
  // The one notice comes from the reply of 1001, so the nameless uid did lead to 15. The answer of
  // 27 reached 15 with another text, and the reply of 15 went to 27.
  expect(notices.filter(({ text, to }) => to === 15 && text === '有人回复了你的回答')).toHaveLength(1)
})

/** All that a person is told who asks everything, about everybody whom it may have been. */
function askAround(author: number) {
  const service = ask()
  service(author, 'helps/Help/create', { conten: '没有人知道我在哪', type: 1, help_cate_id: 4, photo: [] })
  const { help_id, uid } = service(1001, 'helps/Help/index', { id: 0, page: 0, type: 'tab' }).data[0]
  service(1001, 'helps/HelpComments/create', { help_id, conten: '我在听', type: 1 })
  const [{ comments_id }] = service(author, 'helps/Help/index', { id: help_id, type: 'find' }).data.comments
  service(author, 'helps/HelpCommentsReply/create', { help_id, comments_id, fid: 1001, conten: '谢谢', type: 1 })
  service(author, 'helps/HelpCommentsLike/create', { comments_id, type: 1 })
  service(author, 'helps/HelpComments/adopt', { id: comments_id })
  service(1001, 'user/Blacklist/create', { blacklist_id: uid, status: 1 })

  // One set of fields for every path, each of which picks out what it reads.
  const about = { help_id, comments_id, page: 1, limit: 50, type: 1, tabactive: 2, conten: '是你吗', status: 1 }
  const paths = Object.values(subjects)
    .flatMap((subject) => Object.keys(subject.paths ?? {}))
    // These want a window, or a text that there is.
    .filter((path) => !/logout|isOnline|getCollection$/.test(path))
  const told = [27, 2001, uid].flatMap((id) =>
    // What the first questions have changed shows in the second round.
    [...paths, ...paths].map((path) => {
      // The same id under each name by which a path may look for a person.
      const fields = { ...about, uid: id, id, fid: id, user_id: id, fans_id: id, reported_uid: id }
      return [path, JSON.stringify(service(1001, path, fields))]
    }),
  )
  // Also what was sent to 1001 without being asked for.
  return [...told, service.frames.filter(([to]) => to === 1001)]
}

test('worlds that differ only in who has written without a name tell others the same, whatever they ask', () => {
  // The clock stands still, so both worlds carry the same timestamps. A second that passes between
  // the two runs would make them differ.
  vi.useFakeTimers()
  expect(askAround(27)).toEqual(askAround(2001))
})

test('a watched person’s post is out once somebody has looked at it', async () => {
  const service = ask()
  const { data } = await service(16, 'helps/Help/create', { conten: '第一次来', type: 0, help_cate_id: 4, photo: [] })
  const first = async () => (await service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' })).data[0]
  expect([data.biao, (await first()).conten === '第一次来']).toEqual([0, false])
  // Creating a post does not return its id, so the highest one in the world is taken.
  const id = Math.max(...Object.keys(service.world.posts).map(Number))
  await service.control('review', { kind: 'post', id, result: 1 })
  expect((await first()).conten).toBe('第一次来')
})
