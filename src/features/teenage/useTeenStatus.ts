import { ref } from 'vue'
import { api } from '@/common/api'

/** The mode belongs to the account: only the service knows how it stands. */
export function useTeenStatus() {
  /** 1 while it is on. */
  const status = ref(0)
  /** Whether a guardian has set a password; unknown until the service has answered. */
  const password_status = ref<boolean>()

  async function readStatus() {
    const reply = await api.POSTUSERTEENGETSTATUS({}, { status: 'count', password_status: 'flag' })
    if (reply?.data) {
      status.value = reply.data.status
      password_status.value = reply.data.password_status
    }
    return reply
  }

  return { status, password_status, readStatus }
}
