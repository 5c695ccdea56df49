import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { ann, openPageWith, settled, signIn } from '@/common/testing'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import PagedList from './PagedList.vue'

type Answer = { list: { id: number }[]; hasMore: boolean } | undefined

async function open(isOwn = false) {
  const asked: ((answer: Answer) => Promise<unknown>)[] = []
  const list = usePagedList<{ id: number }>({
    key: ({ id }) => id,
    load: () =>
      new Promise((resolve) => {
        asked.push((answer) => {
          resolve(answer)
          return settled()
        })
      }),
  })
  const draw = () =>
    h('article', [
      h(PagedList, { list, isOwn, emptyText: '暂无财务记录~' }, () => list.items.map(({ id }) => `第${id}笔`)),
    ])
  await openPageWith('pages/module_my/about', () => {}, { draw })
  return { list, asked, text: () => document.querySelector('article')?.textContent ?? '' }
}

test('nothing is called empty before it is known to be', async () => {
  const { asked, text } = await open()
  expect(text()).not.toContain('暂无')
  await asked[0](undefined)
  expect(text()).toContain('没有加载出来')

  // Whoever comes back, perhaps from the log-in, does not have to ask again.
  await pages.push('pages/module_my/coupons')
  await pages.back()
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  await asked[1]({ list: [], hasMore: false })
  expect(text()).toBe('暂无财务记录~')
})

test('a list that needs a log-in offers it, leads nobody there twice and comes once somebody is in', async () => {
  const { asked, text } = await open()
  const comeBack = async () => {
    await pages.push('pages/module_my/coupons')
    await pages.back()
    await settled()
  }
  events.emit('tuichuToken', {})
  await asked[0](undefined)
  expect(text()).toBe('请登录后查看登录')
  await comeBack()
  expect(asked).toHaveLength(1)
  signIn()
  await comeBack()
  await asked[1]({ list: [{ id: 1 }], hasMore: false })
  expect(text()).toBe('第1笔暂无更多')
})

test('what belongs to somebody is gone once their session has ended, and there again after their log-in', async () => {
  signIn()
  const { asked, text } = await open(true)
  await asked[0]({ list: [{ id: 1 }], hasMore: false })
  const leaveFor = async (act: () => void) => {
    await pages.push('pages/module_my/coupons')
    act()
    await pages.back()
    await settled()
  }
  await leaveFor(() => $user.setUserInfoStorage(false))
  expect(text()).toBe('请登录后查看登录')
  await leaveFor(() => signIn(ann, 'next'))
  expect(text()).toBe('第1笔暂无更多')
})

test('an entry that leaves an unfinished list empty makes room for the next ones', async () => {
  const { list, asked, text } = await open()
  await asked[0]({ list: [{ id: 1 }], hasMore: true })
  expect(text()).toBe('第1笔轻轻上拉')
  list.remove(1)
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  await asked[1]({ list: [{ id: 2 }], hasMore: false })
  expect(text()).toBe('第2笔暂无更多')
})

test('a list whose newest page holds nothing to show goes on by itself, also if it came before the list was drawn', async () => {
  const more = vi.fn()
  const list = { items: [], state: 'ready' as const, more, refresh: vi.fn(), update: vi.fn() }
  await openPageWith('pages/module_my/about', () => {}, { draw: () => h(PagedList, { list }) })
  await vi.waitFor(() => expect(more).toHaveBeenCalledTimes(1))
})
