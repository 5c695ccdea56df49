import { inject, watch } from 'vue'
import { paneKey } from '@/components/pane'
import { onShow } from '@/platform/pages/page'
import type { LoadState } from '@/platform/pages/state'

interface Content {
  state: LoadState
  load(): unknown
}

/** Reads a tab's content at first and whenever the person returns to it; `atReturn` runs at a return to the page. */
export function useTabReading(content: Content, atReturn = () => content.load()) {
  const pane = inject(paneKey)
  let isFirst = true
  onShow(() => {
    if (!isFirst && pane?.isCurrent.value && content.state === 'ready') atReturn()
    isFirst = false
  })
  watch(
    () => pane?.isCurrent.value,
    (isCurrent) => isCurrent && content.state !== 'signedOut' && content.load(),
  )
}
