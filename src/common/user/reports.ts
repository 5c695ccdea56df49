import { api } from '@/common/api'
import { askInBackground } from '@/common/api/endpoint'
import { session } from './state'

/** How long a page was looked at. `shownAt` is in milliseconds. */
export async function createPageVisitorTime(page = '', shownAt = Date.now()) {
  const duration_stay = String(Math.round((Date.now() - shownAt) / 1000))
  await api.POSTPAGEVISITORCREATE({ name: '', page, duration_stay, ...client() })
}

/** Which way a signed-in person takes through the app. */
export async function createUserPath(path = '', param: string | object = '') {
  if (session.token) await api.POSTUSERPATH({ name: '', path, param, ...client() })
}

/** For finding faults in calls and payments, while the service asks for it. */
export function createFrontLog(name: string, data: unknown) {
  if (!session.debug) return
  const fields = { name, room_name: session.userinfo.id, client_type: session.message_type, data }
  askInBackground(api.POSTCREATEFRONTLOG, fields)
}

/** Counts a tap on a banner. */
export const addSlideClickCount = (id: number | string = '') => api.GETSLIDECLICKCOUNT({ slide_id: id })

const client = () => ({
  client_type: session.message_type,
  environment: session.environment,
  versions: session.versions,
  client_ip: session.client_ip,
})
