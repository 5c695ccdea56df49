import { expect, test, vi } from 'vitest'
import { defineComponent, h, inject } from 'vue'
import { openPageWith } from '@/common/testing'
import { paneKey } from './pane'
import ScrollPane from './ScrollPane.vue'

test('a list is asked to go on once at each end, also when one jump leads from the old end to the new one', async () => {
  const goOn = vi.fn()
  const List = defineComponent({
    setup() {
      inject(paneKey)?.onReachEnd(goOn)
      return () => h('p')
    },
  })
  const draw = () => h(ScrollPane, { isCurrent: true }, () => h(List))
  await openPageWith('pages/module_my/about', () => {}, { draw })
  const pane = document.querySelector('.pane')
  for (const height of [1000, 1000, 2000]) {
    const value = { value: height, configurable: true }
    Object.defineProperties(pane, { scrollHeight: value, scrollTop: value })
    pane?.dispatchEvent(new Event('scroll'))
  }
  expect(goOn).toHaveBeenCalledTimes(2)
})
