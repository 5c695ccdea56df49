import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled } from '@/common/testing'
import { useStore } from './useStore'

const LISTENERS = 'user/User/getV3IndexTeacherList'

test('all listeners of a store come at once and are shown by portions; without them the store still tells of itself', async () => {
  const { answers, asked } = fakeService({
    'shop/Shop/detail': { data: { shop: { id: 3, name: '北窗', background: 'a.png,b.png' } } },
    [LISTENERS]: { code: 0 },
  })
  const store = await openPageWith('pages/module_home/store/details', () => useStore(), { query: { id: '3' } })
  await settled()
  expect([store.state, store.background.length, store.listeners.state]).toEqual(['ready', 2, 'failed'])

  answers[LISTENERS] = {
    data: Array.from({ length: 23 }, (_, id) => ({ id: id + 1, skill_title: [{ title: '甲' }, { title: '乙' }] })),
  }
  const lengths = []
  for (let page = 0; page < 5; page++) {
    await store.listeners.more()
    lengths.push(store.listeners.items.length)
  }
  expect([lengths, store.listeners.state, asked(LISTENERS).length]).toEqual([[5, 10, 15, 20, 23], 'end', 2])
  expect(store.listeners.items[22].skill_title_text).toBe('甲/乙')
})
