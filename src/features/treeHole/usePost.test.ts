import { expect, test, vi } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { events } from '@/platform/events'
import { usePost } from './usePost'

const READ = 'helps/Help/index'
const SAY = 'helps/HelpComments/create'

async function openPost(post: object) {
  signIn()
  const service = fakeService({ [READ]: { data: { help_id: 300, uid: 90_000_300, nickname: '匿名用户', ...post } } })
  const open = async () => {
    const view = await openPageWith('pages/module_mind/fordetails', usePost, { query: { id: '300' } })
    await settled()
    return view
  }
  return { ...service, open, view: await open() }
}

test('nobody talks to an author whom the service keeps unknown, by their face either', async () => {
  const { asked, view } = await openPost({ chatShow: false, identity: 1 })
  await view.talkToAuthor()
  expect([view.canTalkToAuthor, view.isOpenToTalk, asked('im/Mark/verify')]).toEqual([false, false, []])
})

test('whoever opens a post that has been deleted is told so, and led back to lists without it', async () => {
  signIn()
  // The service puts a record where others have a text.
  const hear = vi.fn()
  events.on('helpPostChanged', hear)
  fakeService({ [READ]: { msg: { isdel: 1, msg: '该树洞已被删除' } as never, data: {} } })
  await openPageWith('pages/module_mind/fordetails', usePost, { query: { id: '300' } })
  await settled()
  confirm()
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
  expect(hear).toHaveBeenCalledWith({ help_id: 300, change: 'removed' })
})

test('the banner beneath a post is there at the first visit, also when it takes longer', async () => {
  const { answers, open } = await openPost({})
  answers['slide/Slide/index'] = async () => {
    await settled(50)
    return { data: [{ image: '/a.png' }] }
  }
  const view = await open()
  await vi.waitFor(() => expect(view.banners).toHaveLength(1))
})

test('an answer of which nothing was heard goes out once: it stands among the answers, or it is still in the bar', async () => {
  const { answers, asked, open, view } = await openPost({ comments: [] })
  const offline = () => Promise.reject(new Error('offline'))
  Object.assign(answers, { [SAY]: offline, [READ]: offline })
  view.bar.conten = '我在👋'
  await view.bar.submit()
  expect(view.bar.conten).toBe('我在👋')

  // It had arrived all the same, as the service keeps it.
  const own = { mindtype: 1, comments_id: 601, uid: 15, type: 1, conten: '我在&#128075;' }
  answers[READ] = { data: { help_id: 300, comments: [own] } }
  const again = await open()
  expect(again.bar.conten).toBe('我在👋')
  await again.bar.submit()
  expect([again.bar.conten, asked(SAY).length]).toEqual(['', 1])
})
