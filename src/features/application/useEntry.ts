import { computed, shallowRef } from 'vue'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { loginModal } from '@/common/user/account'
import { showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import {
  ALREADY_IN_REVIEW,
  COUNSELLOR,
  IN_REVIEW,
  isEither,
  type Kind,
  LISTENER,
  NONE,
  readStatuses,
  type Statuses,
} from './status'
import { endSteps } from './steps'

/** Where both kinds of application begin, and where each of them stands. */
export function useEntry() {
  const statuses = shallowRef<Statuses>()
  const { state, load } = usePageLoad(
    async () => {
      const read = await readStatuses()
      if (!read) return false
      statuses.value = read
      // The application has arrived, though its answer was lost: the papers that were kept for another attempt can go.
      if (isEither(read, IN_REVIEW)) endSteps(!storage.get('application_listener'))
      return true
    },
    { needsLogin: true, isLive: true },
  )
  onLoad(loginModal)

  /** For somebody who is not signed in it is as if they had never applied. */
  function statusOf(kind: Kind) {
    if (state.value === 'signedOut') return NONE
    return (kind === LISTENER ? statuses.value?.listen_status : statuses.value?.consult_status) ?? NONE
  }
  const isOtherInReview = (kind: Kind) => statusOf(kind === LISTENER ? COUNSELLOR : LISTENER) === IN_REVIEW

  const [apply] = useOneAtATime(async (type: Kind) => {
    if (!(await loginModal())) return
    if (isOtherInReview(type)) return showToast(ALREADY_IN_REVIEW)
    await pages.push('pages/module_my/listener', { type })
  })

  return {
    state: computed(() => (state.value === 'signedOut' ? 'ready' : state.value)),
    load,
    statusOf,
    isOtherInReview,

    apply,
  }
}
