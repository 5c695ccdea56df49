import { reactive } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import type { LoadState } from '@/platform/pages/state'

export const FreeTalk = shape({
  id: 'id',
  /** The service proposes it. */
  is_select: 'flag',
  type_text: 'text',
  description: 'text',
  validity_period_text: 'text',
  price_text_format: { price: 'text', unit: 'text' },
})
export type FreeTalk = Shaped<typeof FreeTalk>

const USABLE = 1
const UNUSABLE = 2

/** Coupons that pay for a talk with whoever answers a request. */
export function useFreeTalks() {
  const state = reactive({
    usable: [] as FreeTalk[],
    count: 0,
    /** 0 is none. */
    chosen: 0,
    load: 'loading' as LoadState,
    /** Read only when the person opens their list. */
    unusable: [] as FreeTalk[],
    loadUnusable: 'loading' as LoadState,
  })
  /** The person's own choice holds as long as it can be used. */
  let isOwnChoice = false

  const ask = (tab: 1 | 2) => api.GETEXPERIENCELIST({ tab }, { list: [FreeTalk], count: 'count' })

  return {
    state,

    async read() {
      const reply = await ask(USABLE)
      // A service that keeps refusing has none to offer, unless it had some: one can ask for a talk all the same.
      if (!reply?.data && (reply === null || state.load !== 'failed' || state.usable.length)) {
        if (state.load === 'loading') state.load = 'failed'
        return false
      }
      const { list = [], count = 0 } = reply.data ?? {}
      const isThere = list.some(({ id }) => id === state.chosen)
      const proposed = list.findLast(({ is_select }) => is_select)?.id
      // The chosen coupon may have been used since: then the service proposes another one.
      isOwnChoice &&= isThere
      if (!isOwnChoice) state.chosen = proposed ?? (isThere ? state.chosen : 0)
      Object.assign(state, { usable: list, count, load: 'ready' })
      return true
    },

    async readUnusable() {
      if (state.loadUnusable !== 'ready') state.loadUnusable = 'loading'
      const list = (await ask(UNUSABLE))?.data?.list
      if (list) Object.assign(state, { unusable: list, loadUnusable: 'ready' })
      else if (state.loadUnusable === 'loading') state.loadUnusable = 'failed'
    },

    choose({ id }: FreeTalk) {
      isOwnChoice = true
      state.chosen = id
    },

    /** The coupons may have been used by now: they are read again before the next request. */
    outdate() {
      state.load = 'loading'
    },
  }
}
