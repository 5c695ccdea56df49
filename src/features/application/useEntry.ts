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
      // The last answer was lost on its way: nobody's papers wait here for anything.
      if (isEither(read, IN_REVIEW)) endSteps(!storage.get('application_listener'))
      return true
    },
    { needsLogin: true, isLive: true },
  )
  onLoad(loginModal)

  /** Whoever is not signed in has not applied, as far as anybody knows. */
  function statusOf(kind: Kind) {
    if (state.value === 'signedOut' || !statuses.value) return NONE
    return kind === LISTENER ? statuses.value.listen_status : statuses.value.consult_status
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
