import { expect, test, vi } from 'vitest'
import { lea, openStill, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useHelpList } from './useHelpList'
import { useUnlock } from './useUnlock'

const LIST = 'user/User/getUserPageListByVipV3'
const ACCESS = 'teacher/TeacherOrder/isOrder'
const TERMS = 'teacher/TeacherOrder/getVipData'

test('whom the listener has written to from the list is marked, also once it has loaded again', async () => {
  signIn(lea)
  const { page: help } = await openStill('pages/my/my', useHelpList, {
    [LIST]: {
      data: {
        list: [
          { id: 15, nickname: '晚风' },
          { id: 16, nickname: '初来' },
        ],
      },
    },
    'im/MarkUser/create': { data: { url: '/chat/27/15/903' } },
  })
  await help.list.refresh()
  const comeBack = async () => {
    await pages.push('pages/module_my/about')
    await pages.back()
    await settled(100)
  }
  storage.set('helpPage_id', 15)
  await comeBack()
  expect([...help.written]).toEqual([])
  // The message was still on its way.
  storage.set('helpPage_send', 1)
  await comeBack()
  expect([...help.written]).toEqual([15])
  await help.list.refresh()
  // A chat opened elsewhere leaves a word too, but names nobody of this list.
  storage.set('helpPage_send', 1)
  await comeBack()
  expect([[...help.written], storage.get('helpPage_send')]).toEqual([[15], undefined])
})

const terms = [
  { id: 5, title: '年卡', day: 365, price: 300 },
  { id: 4, title: '月卡', day: 30, price: 30 },
]

test('nobody reads the list before it is known whether they may', async () => {
  signIn(lea)
  const { page: unlock, answers } = await openStill('pages/my/my', useUnlock, { [ACCESS]: { code: 406, data: null } })
  expect(unlock.state).toBe('loading')
  await settled(10)
  expect([unlock.state, unlock.isLocked]).toEqual(['failed', false])
  answers[ACCESS] = { data: { is_vip_order: 1 } }
  await unlock.load()
  expect(unlock.state).toBe('ready')
})

test('who has just paid does not stay before the lock because one answer was lost', async () => {
  signIn(lea)
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const { page: unlock, answers } = await openStill('pages/my/my', useUnlock, {
    [ACCESS]: { data: { is_vip_order: 0 } },
    [TERMS]: { data: terms.slice(1) },
  })
  await settled(10)
  expect(unlock.isLocked).toBe(true)
  answers[TERMS] = { data: terms }
  await unlock.load()
  expect(unlock.terms?.[unlock.chosen]?.price).toBe(30)

  answers[ACCESS] = () => new Response(null, { status: 502 })
  await unlock.load()
  expect(unlock.isLocked).toBe(true)
  answers[ACCESS] = { data: { is_vip_order: 1 } }
  await settled(3000)
  expect(unlock.isLocked).toBe(false)
  warn.mockRestore()
})
