import { expect, test, vi } from 'vitest'
import { ann, fakeService, lea, openPageWith, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import type { ChatMessage } from '@/features/chat/message'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { useEvidence } from './useEvidence'

/** The first of two pages is full; in it stand a notice and a recalled message. */
const saved = Array.from({ length: 25 }, (_, at) => ({
  mid: at + 1,
  from: at % 2 ? ann.id : lea.id,
  type: 1,
  sub_type: at === 20 ? 'notice' : 'message',
  withdrawal_status: at === 21 ? 1 : 0,
  content: '在吗',
}))

async function open() {
  signIn()
  fakeService({
    'im/Mark/getV2FriendData': { data: { ...lea, my_info: ann } },
    'im/Chat/getPageListV2': ({ fields }) => ({
      data: { list: fields.page === 1 ? saved.slice(5) : saved.slice(0, 5) },
    }),
  })
  const query = { param: `/chat/${ann.id}/${lea.id}/903` }
  const evidence = await openPageWith('pages/module_my/reportingCenter/reporChat', useEvidence, { query })
  await expect.poll(() => evidence.state).toBe('ready')
  return evidence
}

test('what is chosen is handed over in the order of the talk, without notices', async () => {
  const evidence = await open()
  const hear = vi.fn((_: { mid: number | '' }[]) => pages.stack.length)
  events.on('reporChat', hear)
  await evidence.handOver()
  expect([told(), hear.mock.calls]).toEqual(['请选择至少一条聊天记录!', []])

  const at = (mid: number) => evidence.entries.find((entry) => entry.mid === mid) as ChatMessage
  for (const mid of [25, 8, 10, 8]) evidence.ticks.toggle(at(mid))
  expect($user.CurrentToUser.userid).toBe(lea.id)
  await evidence.handOver()
  expect(hear.mock.calls[0][0].map(({ mid }) => mid)).toEqual([10, 25])
  // The form beneath may have been built only by the way back.
  expect(hear).toHaveReturnedWith(1)
  expect([pages.stack.length, $user.CurrentToUser.userid]).toEqual([1, 0])
})

test('all are chosen, recalled ones too, until an older page comes or one is taken out', async () => {
  const evidence = await open()
  const seen = () => [evidence.isAllChosen, evidence.count]
  evidence.toggleAll()
  expect(seen()).toEqual([true, 19])
  evidence.ticks.toggle(evidence.entries[0])
  expect(seen()).toEqual([false, 18])
  evidence.toggleAll()
  await evidence.older.more()
  expect(seen()).toEqual([false, 19])
  evidence.toggleAll()
  expect(seen()).toEqual([true, 24])
})
