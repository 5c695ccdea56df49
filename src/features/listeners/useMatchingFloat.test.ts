import { expect, test } from 'vitest'
import { $store } from '@/common/store'
import { openPageWith } from '@/common/testing'
import { $user } from '@/common/user'
import { ownPage } from '@/platform/pages/page'
import { type FloatPlace, useMatchingFloat } from './useMatchingFloat'

const open = (type: FloatPlace) => openPageWith('pages/module_mind/fordetails', () => useMatchingFloat(type))

test('floats where the service wants it, for people who look for help', async () => {
  const { isShow } = await open('confessionPage')
  expect(isShow.value).toBe(false)
  $store.confessionPage = true
  expect(isShow.value).toBe(true)
  $user.userinfo = { identity_id: 1 }
  expect(isShow.value).toBe(false)
})

test('closed on one post it stays closed on the next; on a tab only for the life of the page', async () => {
  Object.assign($store, { treeHoleDetail: true, confessionPage: true })
  for (const [type, isBack] of [
    ['treeHoleDetail', false],
    ['confessionPage', true],
  ] as const) {
    const float = await open(type)
    expect(float.isShow.value).toBe(true)
    float.close()
    expect(float.isShow.value).toBe(false)
    expect((await open(type)).isShow.value).toBe(isBack)
  }
})

test('is small for as long as one reads further down', async () => {
  const { page, float } = await openPageWith('pages/my/my', () => ({
    page: ownPage(),
    float: useMatchingFloat('messagePage'),
  }))
  const sizes = [0, 400, 900, 300, 0].map((top) => {
    page.call('scroll', top)
    return float.isSmall.value
  })
  expect(sizes).toEqual([false, true, true, true, false])
})
