import { expect, test } from 'vitest'
import { fakeService, openPageWith, signIn } from '@/common/testing'
import { useFavourites } from './useFavourites'

test('an article and a case with the same id are both kept', async () => {
  signIn()
  const kept = [1, 2].map((article_type) => ({ id: 7, name: '睡不着', article_type }))
  fakeService({ 'user/Collection/getCollection': { data: { list: kept } } })
  const [{ list }] = await openPageWith('pages/module_my/collection', useFavourites)
  await list.refresh()
  expect(list.items).toHaveLength(2)
})
