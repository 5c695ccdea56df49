import { computed } from 'vue'
import { tellFailure } from '@/common/api/success'
import { session } from '@/common/user/state'
import { showLoading } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { useTeenStatus } from './useTeenStatus'

/** For a page that has less to offer in teenage mode. Every show finds out anew. */
export function useTeenMode() {
  const { status, readStatus } = useTeenStatus()

  /** Unknown until the service has answered. Who is not signed in has no such mode. */
  const isTeenMode = computed(() => {
    if (!session.token) return false
    return status.value === undefined ? undefined : status.value !== 0
  })
  onShow(() => session.token && readStatus())

  return {
    isTeenMode,

    /** Whether the mode is off for certain. Waits for the answer, and tells the person when none comes. */
    async isFree() {
      if (isTeenMode.value === undefined) {
        await readStatus().finally(showLoading())
        if (isTeenMode.value === undefined) tellFailure(null)
      }
      return isTeenMode.value === false
    },
  }
}
