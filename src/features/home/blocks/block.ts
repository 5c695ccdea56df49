import { type InjectionKey, inject, onUnmounted, shallowRef } from 'vue'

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

/** What one block of the home tab shows. A read that brings nothing leaves it as it is. */
export function useBlock<Content>(read: () => Promise<Content | undefined>, { isLive, isFirst }: Options = {}) {
  const home = inject(homeKey)
  const content = shallowRef<Content>()
  let round = 0

  async function load() {
    const own = ++round
    const fresh = await read().catch(console.warn)
    if (own === round && fresh !== undefined) content.value = fresh
  }

  let isThere = true
  const hasRead = isFirst ? load() : home?.hasFirst.then(() => (isThere ? load() : undefined))
  const leave = home?.join(load, isLive)
  onUnmounted(() => {
    isThere = false
    leave?.()
  })

  return { content, load, hasRead }
}
