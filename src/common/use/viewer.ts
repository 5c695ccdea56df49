import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import { UserInfo } from '@/common/user/types'
import { newestAnswer } from './newest'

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
 * Reads the viewer's record and updates the session with it. Undefined when nobody is signed in; null when it did not
 * come, so that the page can keep what it shows. Whoever has changed the record calls `outdateViewer`: what was asked for
 * before does not take that back.
 */
export const [readViewer, outdateViewer] = newestAnswer(async (isWanted, fields: { identity?: number } = {}) => {
  const token = $user.getToken()
  if (!token) return
  const reply = await InitialRequest(api.POSTMYINDEX, fields, Viewer)
  if (!reply?.data) return $user.getToken() ? null : undefined
  const viewer = reply.data.user
  if (viewer && isWanted()) {
    const { headimg, headimg_hc, ...told } = viewer
    const changes = Object.fromEntries(Object.entries(told).filter(([, value]) => value !== undefined && value !== ''))
    const head = headimg || headimg_hc
    // Whoever belongs to no store may get none at all.
    $user.updateUserInfo({ ...changes, shop: told.shop || [], ...(head && { headimg: head }) }, token)
  }
  return reply.data
})

export async function loadViewer(fields?: { identity?: number }) {
  const data = await readViewer(fields)
  return data && (data.user ?? null)
}
