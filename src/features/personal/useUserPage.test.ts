import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useUserPage } from './useUserPage'

const FOLLOWS = 'user/UserFollow/getHomeFollow'

test('the button to follow a user comes by itself, also where the service knows of no bond yet', async () => {
  signIn()
  const { answers, asked } = fakeService({
    'user/User/getPersonInfo': { data: { id: 1002 } },
    [FOLLOWS]: () => new Response('', { status: 502 }),
  })
  const page = await openPageWith('pages/module_my/personal', useUserPage, { query: { id: 1002, auth: 0 } })
  await settled()
  expect([page.state, page.follows]).toEqual(['ready', undefined])
  answers[FOLLOWS] = { data: [] }
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect(page.follows).toBe(false)
  await page.toggleFollow()
  expect([page.follows, asked('user/UserFollow/create')]).toMatchObject([true, [{ fans_id: 1002, status: 1 }]])
})
