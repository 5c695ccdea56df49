import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import LongList from './LongList.vue'

const PART_PX = 600

test('parts far from the screen give up their entries, never their height; older entries in front move no others', async () => {
  let tell = (_: object[]) => {}
  class Observer {
    constructor(fn: typeof tell) {
      tell = fn
    }
    observe() {}
    unobserve() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  const items = shallowRef(Array.from({ length: 40 }, (_, number) => number))
  const host = document.createElement('div')
  createApp(() =>
    h(
      LongList<number>,
      { items: items.value, keyOf: (item) => item },
      { default: ({ item }: { item: number }) => h('p', item) },
    ),
  ).mount(host)
  const parts = () => [...(host.firstElementChild?.children ?? [])] as HTMLElement[]
  const shown = () => parts().map(({ children, style }) => style.height || children.length)
  const move = async (isIntersecting: boolean) => {
    await nextTick()
    tell(parts().map((target) => ({ target, isIntersecting, boundingClientRect: { height: PART_PX } })))
    await nextTick()
    return shown()
  }

  expect(shown()).toEqual([10, 10, 10, 10])
  expect(await move(false), 'both ends stay for whoever leaps there').toEqual([10, '600px', '600px', 10])
  expect(await move(true)).toEqual([10, 10, 10, 10])

  const known = parts()[0].children[0]
  items.value = [-3, -2, -1, ...items.value, 40]
  await nextTick()
  expect(shown()).toEqual([3, 10, 10, 10, 10, 1])
  expect(parts()[1].children[0]).toBe(known)
})
