import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { useVisitorHistory } from '@/features/visitors/useVisitorHistory'
import { pages } from '@/platform/pages/stack'
import { useOlderConversations } from './useOlderConversations'

const answers = {
  'im/MarkUser/getPageList': {
    data: { list_data: { list: [{ mark_id: 1, mark_tid: 15, mark_fid: 27 }] }, unread_count: 0 },
  },
  'mes/Message/getVisitors': { data: { list: [{ fans_id: 1 }] } },
}

test.each([
  ['pages/module_utterance/history', useOlderConversations],
  ['pages/module_utterance/historyfk', useVisitorHistory],
] as const)('who comes back to %s from the log-in without one is not led there again', async (path, use) => {
  signIn()
  const { sent } = fakeService(answers)
  const { list } = await openPageWith<{ list: { refresh(): Promise<void>; items: unknown[] } }>(path, use)
  await list.refresh()
  expect(list.items).toHaveLength(1)
  await pages.push('pages/module_my/about')
  $user.setUserInfoStorage(false)
  const before = sent.length
  await pages.back()
  await settled()
  expect(sent.slice(before)).toEqual([])
})
