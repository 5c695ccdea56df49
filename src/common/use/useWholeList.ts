import { reactive, shallowRef } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { usePage } from '@/platform/pages/page'
import { useOneAtATime } from './useOneAtATime'
import { usePageLoad } from './usePageLoad'
import { usePageScope } from './usePageScope'

/** After this time a double tap on a deleted row no longer hits the one that has moved up. */
const DOUBLE_TAP_MS = 500
const RETRY_MS = 2000

/** A short list of the person's own, read whole: at every show of the page, and after every change that it cannot foresee. */
export function useWholeList<Item extends { id: number }>(read: () => Promise<Answer<Item[]>>) {
  const items = shallowRef<Item[]>([])
  /** The ids of those that are being deleted. Their rows are `inert`. */
  const leaving = reactive(new Set<number>())

  const { state, load, ...page } = usePageLoad(
    async () => {
      const reply = await read()
      if (reply?.data) items.value = reply.data
      return reply?.data
    },
    { needsLogin: true, isLive: true, sends: usePage().path },
  )
  const { timeout } = usePageScope()
  const sendAlone = async (send: () => Promise<Answer>) => (await page.send(send)) ?? null

  /** `adjusted` is what the list looks like from the service's yes until it has been read again. */
  const [change, isChanging] = useOneAtATime(async (send: () => Promise<Answer>, adjusted?: () => Item[]) => {
    const reply = await sendAlone(send)
    const isDone = hasSucceeded(reply)
    if (isDone && adjusted) items.value = adjusted()
    // What nothing was heard of may have been done all the same.
    if (isDone || reply === null) catchUp()
    return isDone
  })

  /** Whoever does not find in the list what they have just saved would save it once more. */
  async function catchUp() {
    const before = items.value
    await load()
    if (items.value === before) timeout(load, RETRY_MS)
  }

  async function remove({ id }: Pick<Item, 'id'>, send: () => Promise<Answer>) {
    if (leaving.has(id)) return
    leaving.add(id)
    const rest = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS))
    const isGone = async () => {
      await load()
      return items.value.every((item) => item.id !== id)
    }
    const reply = await orArrived(sendAlone(send), isGone)
    if (hasSucceeded(reply)) {
      await rest
      items.value = items.value.filter((item) => item.id !== id)
    }
    if (reply) await load()
    leaving.delete(id)
  }

  return { items, state, load, change, isChanging, remove, leaving }
}
