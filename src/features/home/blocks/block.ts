import { type InjectionKey, inject, onUnmounted, watch } from 'vue'
import { usePart } from '@/common/use/usePart'
import { usePage } from '@/platform/pages/page'

type Load = () => unknown

/** The tab, as its blocks know it. */
export interface Home {
  /** Resolves once the first listeners stand, or have failed. Nothing else is asked for before. */
  hasFirst: Promise<void>
  /** Loads once more at each later show, or only when everything is loaded anew. Returns what ends that. */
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

  /** Whatever is asked for while another tab is shown ends when that one is left. */
  async function untilShown() {
    if (!visible.value) await new Promise((resolve) => watch(visible, resolve, { once: true }))
  }

  /** A hide ends it. Then it begins anew at the next show, and what is asked for after it waits until then. */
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
