import { expect, test, vi } from 'vitest'
import { defineComponent, h, provide } from 'vue'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { homeKey, useBlock } from './blocks/block'
import { useHome } from './useHome'

test('who leaves before the first listeners came finds them at the next show, and nothing else is asked for before', async () => {
  const answers: ((cards?: string[]) => void)[] = []
  const read = () => new Promise<string[] | undefined>((resolve) => answers.push(resolve))
  const { content, hasFailed, hasRead } = await openPageWith('pages/mind/mind', () => useBlock(read, { isFirst: true }))
  const goOn = vi.fn()
  hasRead?.then(goOn)

  await pages.switchTab('pages/my/my')
  answers[0]()
  await settled()
  expect([answers.length, goOn.mock.calls.length]).toEqual([1, 0])

  await pages.switchTab('pages/mind/mind')
  await settled()
  expect(hasFailed.value).toBe(false)
  answers[1](['苏明远'])
  await settled()
  expect([content.value, goOn.mock.calls.length]).toEqual([['苏明远'], 1])
})

test('what lies below is not asked for while another tab is shown', async () => {
  const read = vi.fn(async () => ['案例文章'])
  let settle = () => {}
  const hasFirst = new Promise<void>((resolve) => {
    settle = resolve
  })
  const Block = defineComponent({
    setup() {
      useBlock(read)
      return () => null
    },
  })
  const home = () => provide(homeKey, { hasFirst, join: () => () => {} })
  await openPageWith('pages/mind/mind', home, { draw: () => h(Block) })

  await pages.switchTab('pages/my/my')
  settle()
  await settled()
  expect(read).not.toHaveBeenCalled()
  await pages.switchTab('pages/mind/mind')
  await settled()
  expect(read).toHaveBeenCalledOnce()
})

test('who signs in as a listener finds the page of listeners, however long their record takes', async () => {
  fakeService({ 'user/User/getV3UserInfo': () => new Promise(() => {}) })
  const { isListener } = await openPageWith('pages/mind/mind', useHome)
  await pages.push('pages/module_my/about')
  signIn(lea)
  await pages.back()
  expect(isListener.value).toBe(true)
})
