import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import { UserInfo } from '@/common/user/types'

/**
 * Who is looking, as the service sees them now; the session's record follows. Nobody when they are not signed in
 * or the service refuses, null when nothing was heard: then whatever the page shows may stay.
 */
export async function loadViewer() {
  const token = $user.getToken()
  if (!token) return
  const reply = await InitialRequest(api.POSTMYINDEX, {}, { user: UserInfo })
  if (reply === null) return null
  const viewer = reply.data?.user
  if (viewer) {
    const { phone, identity_id, teacher_type } = viewer
    $user.updateUserInfo({ identity_id, teacher_type, ...(phone && { phone }) }, token)
  }
  return viewer
}
