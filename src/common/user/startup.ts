import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { store } from '@/common/store/state'
import type { Switches } from '@/common/store/switches'
import { isNewer } from '@/common/tools/versions'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { whenIdle } from '@/platform/idle'
import { storage } from '@/platform/storage'
import { getUserInfo, jpushbine, resetSession, restoreSession } from './account'
import { channelOf } from './channels'
import { meiyouAppActivate } from './install'
import { session } from './state'

/** Restores the session of the last run, or makes sure that nothing of it is left. */
export function __init() {
  determineGetsystem()
  // Keeps the drafts of a session that has expired, and what a log-in under way has stored.
  if (!restoreSession()) return resetSession()
  jpushbine(session.userinfo)
  // The first answer may have ended the session by then.
  whenIdle(() => session.token && getUserInfo(session.userinfo.id))
}

/** Finds out what this install is and what the service has turned on for it. */
export function determineGetsystem() {
  session.source_channel = channelOf(app) ?? session.source_channel
  adolescentAlert(app.version)
  getsystem(app.version)
}

/** What the service has turned on. What it does not name is off. */
const System = shape({
  match_switch: 'flag',
  first_order_switch: 'flag',
  hide_payment_ios: 'flag',
  join_us: 'flag',
  business_cooperation: 'flag',
  my_teen_pop: 'flag',
  match: {
    messagePage: 'flag',
    confessionPage: 'flag',
    treeHoleList: 'flag',
    treeHoleDetail: 'flag',
    psychTestList: 'flag',
    psychTestDetail: 'flag',
  },
  client_ip: 'text',
  customer_service_uid: 'id?',
  debug: 'flag',
  default_call: 'text',
  velqadou: {},
})

export async function getsystem(versions = '') {
  const { message_type: client_type, environment } = session
  const reply = await api.POSTSYSTEM({ client_type, environment, versions }, System)
  if (!reply?.data) return
  const { match_switch = false, first_order_switch = false, hide_payment_ios = false, match, ...data } = reply.data
  const { join_us = false, business_cooperation = false, my_teen_pop = false } = data

  const switches: Partial<Switches> = { match_switch, first_order_switch, hide_payment_ios }
  Object.assign(switches, { join_us, business_cooperation, my_teen_pop })
  if (match) for (const page of floatPages) switches[page] = match[page] ?? false
  Object.assign(session, switches)
  Object.assign(store, switches)

  session.client_ip = data.client_ip
  session.customer_service_uid = data.customer_service_uid || 22
  session.debug = data.debug ?? false
  session.default_call = data.default_call || session.default_call
  if (data.velqadou) storage.set('velqadou', data.velqadou)

  if (channelOf(app) !== undefined) meiyouAppActivate()
}

/** Tells the service whether the app is in front (2) or in the background (1). */
export function appsystemInit(status: 1 | 2) {
  api.GETSYSTEMINIT({ app_status: status })
}

/** One store wants its new versions to point once to the mode for teenagers. */
function adolescentAlert(version: string) {
  if (app.platform === 'ios' || app.channel !== 'oppo') return
  const last = storage.get('oppoAppVersion')
  if (last && !isNewer(version, last)) return
  storage.set('oppoAppVersion', version)
  if (storage.get('oppoAppAdolescents') === 1) return
  storage.set('oppoAppAdolescents', 1)
  events.emit('oppoAppAdolescent', {})
}

const floatPages = Object.keys(System.match) as (keyof typeof System.match)[]
