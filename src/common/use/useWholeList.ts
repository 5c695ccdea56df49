import { shallowRef } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from './useOneAtATime'
import { usePageLoad } from './usePageLoad'

/** A short list of the person's own, read whole: at every show of the page, and after every change that it cannot foresee. */
export function useWholeList<Item>(read: () => Promise<Answer<Item[]>>) {
  const items = shallowRef<Item[]>([])

  const { state, load } = usePageLoad(
    async () => {
      const reply = await read()
      if (reply?.data) items.value = reply.data
      return reply?.data
    },
    { needsLogin: true, isLive: true },
  )

  /** `adjusted` is what the list looks like once the service has agreed; without it the list is read again. */
  const [change, isChanging] = useOneAtATime(async (send: () => Promise<Answer>, adjusted?: () => Item[]) => {
    const reply = await send()
    const isDone = hasSucceeded(reply)
    if (isDone && adjusted) items.value = adjusted()
    // What nothing was heard of may have been done all the same.
    else if (isDone || reply === null) load()
    return isDone
  })

  return { items, state, load, change, isChanging }
}
