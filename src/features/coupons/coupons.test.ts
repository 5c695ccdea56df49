import { expect, test } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useCoupons } from './useCoupons'

const LIST = 'coupon/CouponUser/getPageListV2'
const coupon = { id: 7, cate: 2, limit: 0, listener_uid: 0, services_type_row: 2 }

async function open(answers: Parameters<typeof fakeService>[0] = {}) {
  const service = fakeService(answers)
  return { ...service, ...(await openPageWith('pages/module_my/coupons', useCoupons)) }
}

test('a coupon leads to where it counts: the form of a request, all listeners, or the chat with the one who gave it', async () => {
  signIn()
  const { spend, asked } = await open({
    'im/Mark/verify': { data: { url: '/chat/15/2001/55' } },
  })
  await spend({ ...coupon, cate: 1 } as never)
  expect(paths().at(-1)).toBe('pages/module_home/matching/releaseOrder')
  await pages.back()
  await spend({ ...coupon, limit: 1, listener_uid: 2001 } as never)
  expect(pages.top).toMatchObject({
    path: 'pages/module_utterance/chat',
    query: { param: '/chat/15/2001/55', servicestype: '2' },
  })
  await spend(coupon as never)
  expect(paths()).toEqual(['pages/utterance/utterance'])
  expect(asked(LIST)).toEqual([])
})

test('a list that did not come is not empty; nobody who is signed out is asked for anything', async () => {
  const { panes, tab, asked, answers } = await open({ [LIST]: new Response('', { status: 502 }) })
  const [usable, used] = panes.map(({ list }) => list)
  await usable.refresh()
  expect([usable.state, asked(LIST)]).toEqual(['end', []])

  signIn()
  await usable.refresh()
  expect(usable.state).toBe('failed')
  answers[LIST] = { data: { list: [coupon], count: 1 } }
  tab.value = 1
  await settled()
  expect([used.state, used.items.length, asked(LIST).at(-1)]).toEqual([
    'end',
    1,
    { tab: 2, page: 1, limit: 10, cate: '' },
  ])
})
