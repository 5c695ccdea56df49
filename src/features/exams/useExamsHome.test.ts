import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled } from '@/common/testing'
import { setNetwork } from '@/platform/device/network'
import { pages } from '@/platform/pages/stack'
import { useExamsHome } from './useExamsHome'

const BANNERS = 'exam/Banner/getList'
const TESTS = 'exam/Question/getPageList'

test('one part that does not come hides no other, and is read again by whoever comes back; the order is the service’s', async () => {
  const { answers, asked } = fakeService({
    [BANNERS]: () => Promise.reject(new Error('offline')),
    'exam/Category/getList': { data: [{ id: 1, name: '情绪压力' }] },
    [TESTS]: ({ fields }) => ({ data: { list: [{ id: fields.is_random ? 2 : 1, name: '睡眠' }], count: 1 } }),
  })
  const home = await openPageWith('pages/module_home/exam/exam', useExamsHome)
  await settled()
  expect([home.banners, home.categories?.length, home.hot?.[0].id]).toEqual([null, 1, 1])
  await home.shuffle()
  expect(home.hot?.[0].id).toBe(2)

  answers[BANNERS] = { data: [{ id: 1901, image: '/a.png' }] }
  await pages.push('pages/module_home/exam/search')
  await pages.back()
  await settled()
  expect([home.banners?.length, home.hot?.[0].id]).toEqual([1, 2])

  home.order = 3
  await home.list.refresh()
  expect(asked(TESTS).at(-1)).toMatchObject({ page: 1, order_type: 3 })
})

test('whoever opens the page without a network gets its parts once there is one', async () => {
  setNetwork('none')
  const { answers } = fakeService({ 'exam/Category/getList': () => Promise.reject(new Error('offline')) })
  const home = await openPageWith('pages/module_home/exam/exam', useExamsHome)
  await settled()
  answers['exam/Category/getList'] = { data: [{ id: 1, name: '情绪压力' }] }
  setNetwork('wifi')
  await settled()
  expect(home.categories).toHaveLength(1)
})
