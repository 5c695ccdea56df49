import { ref } from 'vue'
import { session } from '@/common/user/state'
import { usePageScope } from './usePageScope'

/**
 * Tells a page or list to read again at its next show: if the last reading failed, or if somebody has logged in since.
 * A person who leaves the log-in page without logging in is not sent there again at once.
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
