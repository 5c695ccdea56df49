import { expect, test } from 'vitest'
import { ann, fakeService, lea, openPageWith, signIn } from '@/common/testing'
import { useChatHistory } from './useChatHistory'

const TEXT = 1
const ORDER = 4

/** The newest message has the highest number. */
const message = (mid: number, type: number) => ({ mid, from: lea.id, type, sub_type: 'message', timestamp: mid * 20 })
const pageOf = (first: number, length: number, type: number) =>
  Array.from({ length }, (_, at) => message(first + at, type))

test('the newest stands first; pages with nothing to show are passed over, and one under 15 is the last', async () => {
  signIn()
  const pages = [
    pageOf(60, 20, TEXT),
    pageOf(40, 20, ORDER),
    pageOf(25, 15, TEXT),
    [...pageOf(20, 4, ORDER), message(24, TEXT)],
  ]
  const { asked } = fakeService({
    'im/Mark/getV2FriendData': { data: { ...lea, my_info: ann } },
    'im/Chat/getPageListV2': ({ fields }) => ({ data: { list: pages[fields.page - 1] } }),
  })
  const query = { param: `/chat/${ann.id}/${lea.id}/903` }
  const { list } = await openPageWith('pages/module_utterance/chatHistory', useChatHistory, { query })
  await expect.poll(() => list.state).toBe('ready')
  const seen = () => [list.state, list.items.length, list.items[0].mid, list.items.at(-1)?.mid]
  expect(seen()).toEqual(['ready', 20, 79, 60])
  await list.more()
  expect(seen()).toEqual(['ready', 35, 79, 25])
  await list.more()
  expect(seen()).toEqual(['end', 36, 79, 24])
  expect(list.items.at(-1)?.showTime, 'undrawn messages count for the times').toBe(false)
  expect(asked('im/Chat/getPageListV2').map(({ page, is_history }) => [page, is_history])).toEqual([
    [1, 1],
    [2, 1],
    [3, 1],
    [4, 1],
  ])

  pages.length = 0
  await list.refresh()
  expect([list.state, list.items], 'nobody has said anything, and there is no list').toEqual(['end', []])
})
