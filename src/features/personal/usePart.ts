import { reactive } from 'vue'
import { onReconnect } from '@/common/use/onReconnect'
import { onShow } from '@/platform/pages/page'

export interface Part<Content> {
  /** What came last stays until something newer comes. */
  content?: Content
  hasFailed: boolean
  load(): Promise<void>
}

/** One part of a page that comes with a reply of its own, and can be asked for again alone. What did not come is, by itself. */
export function usePart<Content>(read: () => Promise<Content | undefined>) {
  let round = 0
  const part = reactive({
    content: undefined,
    hasFailed: false,
    async load() {
      const own = ++round
      part.hasFailed = false
      const content = await read().catch(console.warn)
      if (own !== round) return
      if (content) part.content = content
      part.hasFailed = !part.content
    },
  }) as Part<Content>
  const retry = () => part.hasFailed && part.load()
  onShow(retry)
  onReconnect(retry)
  return part
}
