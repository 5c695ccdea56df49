import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { setNetwork } from '@/platform/device/network'
import { events } from '@/platform/events'
import { useSquare } from './useSquare'

const LIST = 'helps/Help/index'

test('adverts stand among the posts from the first visit on, also when they take longer', async () => {
  signIn()
  Object.assign($store, { match_switch: true })
  Object.assign($user, { match_switch: true })
  fakeService({
    'helps/HelpCate/index': { data: [{ id: 0, title: '全部' }] },
    'slide/Slide/getAdvertise': async () => {
      await settled(50)
      return { data: [{ id: 401, image: '/a.png' }] }
    },
    [LIST]: { data: [1, 2, 3].map((help_id) => ({ help_id, conten: `${help_id}` })) },
  })
  const { square } = await openPageWith('pages/mind/mind', useSquare)
  await square.list.refresh()
  await vi.waitFor(() => expect(square.entries.map(({ type }) => type)).toContain(888))
})

test('posts that did not come are asked for again after three seconds', async () => {
  const { answers } = fakeService({ 'helps/HelpCate/index': () => new Response(null, { status: 502 }) })
  vi.useFakeTimers()
  const { square } = await openPageWith('pages/mind/mind', useSquare)
  await square.list.refresh()
  expect(square.list.state).toBe('failed')
  answers['helps/HelpCate/index'] = { data: [{ id: 0, title: '全部' }] }
  answers[LIST] = { data: [{ help_id: 1, conten: '晚安' }] }
  await settled(3000)
  expect(square.list.items).toHaveLength(1)
})

test('what happens to a post elsewhere shows in the square; a like counts for its post, wherever an advert stands', async () => {
  signIn()
  const posts = [1, 2, 3, 4].map((help_id) => ({ help_id, nickname: '匿名用户', conten: `${help_id}`, point_num: 5 }))
  fakeService({
    'helps/HelpCate/index': { data: ['全部', '恋爱'].map((title, id) => ({ id, title })) },
    'slide/Slide/getAdvertise': { data: [{ id: 401, image: '/a.png' }] },
    [LIST]: ({ fields }) => ({
      data:
        fields.type === 'find' ? { count: 2, point_num: 6 } : [...posts, { type: '10', uid: 27, nickname: '林知夏' }],
    }),
  })
  const { square } = await openPageWith('pages/mind/mind', useSquare)
  await square.list.refresh()
  await settled()
  const shown = () => square.entries.map((entry) => ('help_id' in entry ? entry.help_id : entry.type))

  const third = square.list.items[2]
  if ('help_id' in third) await square.like(third)
  events.emit('helpPostChanged', { help_id: 4, change: 'counted' })
  events.emit('helpPostChanged', { help_id: 1, change: 'removed' })
  await settled()
  expect(shown().filter((one) => one !== 888)).toEqual([2, 3, 4, 10])
  expect(square.list.items).toMatchObject([{ point_num: 5 }, { point_num: 6 }, { count: 2, point_num: 6 }, {}])
  expect([...square.liked]).toEqual([3, 4])

  // Whoever reads on a weak network stays where they are.
  setNetwork('none')
  setNetwork('wifi')
  await settled()
  expect(shown().filter((one) => one !== 888)).toEqual([2, 3, 4, 10])

  // One's own new post stands first, whatever had been chosen.
  square.current = 1
  await settled()
  events.emit('helpPostChanged', { help_id: 5, change: 'added' })
  await settled()
  expect([square.current, square.list.state]).toEqual([0, 'idle'])
})
