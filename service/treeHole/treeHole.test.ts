import { expect, test } from 'vitest'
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
  await service(1001, 'helps/HelpCommentsReply/create', { ...beneath, fid: post.uid, conten: '抱抱' })

  for (const viewer of [27, 1001]) {
    const shown = JSON.stringify(await service(viewer, 'helps/Help/index', details))
    expect(shown).toContain('谢谢')
    expect(shown).not.toMatch(/"uid":15\b|晚风|head\/15\./)
  }
  // Whose answer the author likes learns it, and not by whom; nor does it come out once the post has gone.
  await service(15, 'helps/HelpCommentsLike/create', { type: 1, comments_id: answer.comments_id })
  const liked = async () => (await service(27, 'helps/Help/getMyHelpList', { tabactive: 2, page: 1 })).data[0]
  expect((await liked()).nickname).toBe('匿名用户')
  await service(15, 'helps/Help/delete', { id: post.help_id, biao: 1 })
  expect((await liked()).nickname).toBe('匿名用户')
  await service(1001, 'helps/Help/create', { ...secret, type: 0 })
  const [next] = (await service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' })).data
  expect([next.help_id === post.help_id, next.count]).toEqual([false, 0])

  const { notices } = service.world
  expect(notices.filter(({ text, to }) => to === 15 && text === '有人回复了你的回答')).toHaveLength(1)
})

test('whoever suspects somebody learns nothing by trying: not by a reply, a block or a report', () => {
  const service = ask()
  const square = () => service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' }).data
  const anonymous = ({ nickname }: { nickname: string }) => nickname === '匿名用户'
  const { help_id, uid } = square().find(anonymous)
  expect(service.world.posts[help_id].by).toBe(15)
  const { comments_id } = service(27, 'helps/Help/index', { id: help_id, type: 'find' }).data.comments[0]
  const reply = { help_id, comments_id, conten: '是你吗', type: 1 }
  const [suspect, other] = [15, 16].map((fid) => service(27, 'helps/HelpCommentsReply/create', { ...reply, fid }))
  expect(suspect).toEqual(other)

  const chat = service(27, 'im/Mark/verify', { fid: 15 }).data
  const said = service.world.conversations[chat.mark_id].messages.find(({ sub_type }) => sub_type === 'message')
  const evidence = { scene_id: 10, content_id: chat.mark_id, chat_ids: String(said?.mid) }
  const report = { issue_type_id: 1, description: '是TA吗', contact: '1', ...evidence }
  expect(service(27, 'user/Report/create', { ...report, reported_uid: uid }).code).toBe(0)
  expect(service(27, 'user/Report/create', { ...report, reported_uid: 15 }).code).toBe(1)

  service(27, 'user/Blacklist/create', { blacklist_id: uid, status: 1 })
  expect(square().some((post: { uid: number }) => post.uid === uid)).toBe(false)
  expect(service(15, 'im/Mark/verify', { fid: 27 }).code).toBe(1)
})

test('a watched person’s post is out once somebody has looked at it', async () => {
  const service = ask()
  const { data } = await service(16, 'helps/Help/create', { conten: '第一次来', type: 0, help_cate_id: 4, photo: [] })
  const first = async () => (await service(27, 'helps/Help/index', { id: 0, page: 0, type: 'tab' })).data[0]
  expect([data.biao, (await first()).conten === '第一次来']).toEqual([0, false])
  const id = Math.max(...Object.keys(service.world.posts).map(Number))
  await service.control('review', { kind: 'post', id, result: 1 })
  expect((await first()).conten).toBe('第一次来')
})
