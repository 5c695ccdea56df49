import { type InjectionKey, inject, onUnmounted, watch } from 'vue'
import { usePart } from '@/common/use/usePart'
import { usePage } from '@/platform/pages/page'

type Load = () => unknown

/** The tab, as its blocks know it. */
export interface Home {
  /** Resolves once the first listeners are on the screen, or have failed. All other blocks wait for it. */
  hasFirst: Promise<void>
  /** Loads the block again with the whole tab, and if `isLive` at each later show. Returns what ends that. */
  join(load: Load, isLive?: boolean): () => void
}
export const homeKey: InjectionKey<Home> = Symbol('home')

interface Options {
  /** Read anew at every show. */
  isLive?: boolean
  /** What people come for: read before all else. */
  isFirst?: boolean
}

/** What one block of the home tab shows, read when its turn has come. */
export function useBlock<Content>(read: () => Promise<Content | undefined>, { isLive, isFirst }: Options = {}) {
  const home = inject(homeKey, undefined)
  const { visible } = usePage()
  const { content, hasFailed, load } = usePart(read)
  let isThere = true

  /** Requests that are sent while another tab is shown would be cut off when that one is left: they wait. */
  async function untilShown() {
    if (!visible.value) await new Promise((resolve) => watch(visible, resolve, { once: true }))
  }

  /** Leaving the tab cuts off its requests: this one is repeated at the next show, and the other blocks wait for it. */
  async function loadFirst() {
    await load()
    while (isThere && !visible.value) {
      await untilShown()
      await load()
    }
  }

  const hasRead = isFirst ? loadFirst() : home?.hasFirst.then(untilShown).then(() => (isThere ? load() : undefined))
  const leave = home?.join(load, isLive)
  onUnmounted(() => {
    isThere = false
    leave?.()
  })

  return { content, hasFailed, load, hasRead }
}
