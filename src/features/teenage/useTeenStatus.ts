import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { session } from '@/common/user/state'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { storage } from '@/platform/storage'

const TeenStatus = shape({
  /** 1 while the mode is on. Whoever has never had it may get none. */
  status: 'count',
  /** Whether a guardian has set a password. */
  password_status: 'flag',
})

export async function askTeenStatus() {
  const reply = await whileSignedIn(api.POSTUSERTEENGETSTATUS({}, TeenStatus))
  if (reply?.data) storage.set('isTeenager', reply.data.status === 1)
  return reply
}

/** The mode belongs to the account, and only the service knows how it stands: until it has answered, both are unknown. */
export function useTeenStatus() {
  const known = shallowRef<Shaped<typeof TeenStatus>>()
  const owner = shallowRef<number>()
  const own = computed(() => (owner.value === session.userinfo.id ? known.value : undefined))

  async function readStatus() {
    const reply = await askTeenStatus()
    if (!reply?.data) return false
    known.value = reply.data
    owner.value = session.userinfo.id
    return true
  }

  return {
    status: computed(() => own.value?.status),
    password_status: computed(() => own.value?.password_status),
    readStatus,
  }
}
