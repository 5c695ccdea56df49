import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { type Shaped, shape } from '@/common/api/shape'
import { useCountdown } from '@/common/use/useCountdown'
import { useFreeMoment } from '@/common/use/useFreeMoment'
import { usePageScope } from '@/common/use/usePageScope'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { onBack, onHide, onShow } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

/** A listener who is online now and whom the service proposes. */
const Recommendation = shape({
  status: 'number',
  /** Seconds until it shows. */
  pop_time: 'number',
  teacher: {
    id: 'id',
    headimg: 'text',
    nickname: 'text',
    label: [{ topiclabel: 'text' }],
    help_count: 'number',
  },
})
export type Recommendation = Shaped<typeof Recommendation>

const SHOWN_S = 10
const DEFAULT_DELAY_S = 5

/**
 * Recommends a listener to the person: some seconds after the page has asked, for ten seconds, once in a run of the
 * app. Waits while `isCovered` says that the person has opened something over the page.
 */
export function useRecommendation(isCovered = () => false) {
  const { timeout, listen } = usePageScope()
  const recommendation = shallowRef<Recommendation>()
  const { secondsLeft, start, stop } = useCountdown(close)
  const isShown = computed(() => recommendation.value !== undefined)
  const { whenFree: whenUncovered } = useFreeMoment(() => isCovered() || isShown.value)
  let cancelShow = () => {}

  function close() {
    stop()
    recommendation.value = undefined
  }

  function show(proposed: Recommendation) {
    if (storage.get('show_qts_pup') === 1) return
    storage.set('show_qts_pup', 1)
    recommendation.value = proposed
    start(SHOWN_S)
  }

  function end() {
    cancelShow()
    close()
  }

  onShow(() => cancelShow())
  onHide(end)
  onBack(() => {
    const wasShown = isShown.value
    close()
    return wasShown
  })
  listen('tuichuToken', end)

  return {
    recommendation,
    isShown,
    secondsLeft,
    close,
    /** For a refresh: a recommendation that has not been shown yet waits for the next answer. */
    cancel: () => cancelShow(),

    /** For a signed-in person who looks for help. `whenFree` is for a page that has other things to offer too. */
    async ask(whenFree = whenUncovered) {
      const reply = await whileSignedIn(InitialRequest(api.recommendTeacher, {}, Recommendation))
      if (reply === null) return
      const proposed = reply?.data
      if (proposed?.status !== 1) return close()
      if (recommendation.value) return
      cancelShow()
      const wait = () => {
        cancelShow = whenFree(() => show(proposed))
      }
      cancelShow = timeout(wait, (proposed.pop_time || DEFAULT_DELAY_S) * 1000)
    },
  }
}
