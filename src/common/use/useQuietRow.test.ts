import { expect, test } from 'vitest'
import { ref } from 'vue'
import { openStill, settled } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useQuietRow } from './useQuietRow'

test('a late row waits until nobody sees what stands beneath it jump', async () => {
  const adverts = ref<string[]>([])
  const posts = ref<string[]>([])
  const open = () =>
    useQuietRow(
      () => adverts.value,
      () => !posts.value.length,
    )
  const { page } = await openStill('pages/module_mind/search', open)

  posts.value = ['a post']
  await settled()
  adverts.value = ['late']
  await settled()
  expect(page.shown.value).toEqual([])

  await pages.push('pages/module_my/agreement')
  await settled(300)
  expect(page.shown.value).toEqual([])
  await settled(1000)
  expect(page.shown.value).toEqual(['late'])

  await pages.back()
  adverts.value = ['in its place']
  await settled()
  expect(page.shown.value).toEqual(['in its place'])
  adverts.value = []
  await settled()
  expect(page.shown.value).toHaveLength(1)
  posts.value = []
  await settled()
  expect(page.shown.value).toEqual([])
})
