import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useUserPage } from './useUserPage'

const FOLLOWS = 'user/UserFollow/getHomeFollow'
const noBond = [{ data: [] }, { code: 0, msg: '未关注' }]

test.each(noBond)('the button to follow a user comes by itself, also where there is no bond yet: %j', async (told) => {
  signIn()
  const { answers, asked } = fakeService({
    'user/User/getPersonInfo': { data: { id: 1002 } },
    [FOLLOWS]: () => new Response('', { status: 502 }),
  })
  const page = await openPageWith('pages/module_my/personal', useUserPage, { query: { id: 1002, auth: 0 } })
  await settled()
  expect([page.state, page.follows]).toEqual(['ready', undefined])
  answers[FOLLOWS] = told
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect(page.follows).toBe(false)
  await page.toggleFollow()
  expect([page.follows, asked('user/UserFollow/create')]).toMatchObject([true, [{ fans_id: 1002, status: 1 }]])
})
