import { ref } from 'vue'
import { session } from '@/common/user/state'
import { usePageScope } from './usePageScope'

/**
 * Tells a page, or a list on it, when to read again: at a later show, if nothing came or somebody has logged in since.
 * Who leaves the log-in page without a log-in does not meet it again at once.
 */
export function useRereading() {
  const { listen } = usePageScope()
  let token = session.token
  const endedInLogin = ref(false)
  listen('tuichuToken', () => {
    endedInLogin.value = true
  })

  return {
    /** What follows is read for whoever is signed in now. */
    begin() {
      token = session.token
      endedInLogin.value = false
    },
    /** A log-in is needed for it, and there is none. */
    lacksLogin: () => endedInLogin.value && !session.token,
    hasNewSession: () => session.token !== '' && session.token !== token,
  }
}
