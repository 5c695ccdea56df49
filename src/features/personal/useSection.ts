import { reactive } from 'vue'
import { onReconnect } from '@/common/use/onReconnect'
import { usePart } from '@/common/use/usePart'
import { onShow } from '@/platform/pages/page'

export interface Section<Content> {
  content?: Content
  hasFailed: boolean
  load(): Promise<void>
}

/** What a section of a person's page shows. What did not come is asked for again by itself. */
export function useSection<Content extends object>(read: () => Promise<Content | undefined>) {
  const { content, isMissing, load } = usePart(async () => {
    const sent = await read()
    // An entry shows at once what becomes of it, such as the answer to an evaluation.
    return sent && reactive(sent)
  })
  const retry = () => isMissing.value && load()
  onShow(retry)
  onReconnect(retry)
  return reactive({ content, hasFailed: isMissing, load }) as Section<Content>
}
