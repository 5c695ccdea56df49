import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import { UserInfo } from '@/common/user/types'

/** With the person's record come the figures of their own tab. */
const Viewer = {
  user: UserInfo,
  follow: 'count',
  visitors: 'count',
  collection: 'count',
  fans: 'count',
  customer: 'count',
  help: 'count',
  answer: 'count',
  /** 1: something about the profile wants to be seen. */
  red_point: 'number',
} as const

/**
 * Who is looking, as the service sees them now; the session's record follows. Nobody when they are not signed in,
 * null when their record did not come: then whatever the page shows may stay.
 */
export async function readViewer(fields: { identity?: number } = {}) {
  const token = $user.getToken()
  if (!token) return
  const reply = await InitialRequest(api.POSTMYINDEX, fields, Viewer)
  if (!reply?.data) return $user.getToken() ? null : undefined
  const viewer = reply.data.user
  if (viewer) {
    const { headimg, headimg_hc, ...told } = viewer
    const changes = Object.fromEntries(Object.entries(told).filter(([, value]) => value !== undefined && value !== ''))
    const head = headimg || headimg_hc
    $user.updateUserInfo({ ...changes, ...(head && { headimg: head }) }, token)
  }
  return reply.data
}

export async function loadViewer(fields?: { identity?: number }) {
  const data = await readViewer(fields)
  return data && (data.user ?? null)
}
