import { api } from '@/common/api'
import { store } from '@/common/store/state'
import type { Switches } from '@/common/store/switches'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { storage } from '@/platform/storage'
import { getUserInfo, jpushbine, nameConsultTab, resetSession } from './account'
import { channelOf } from './channels'
import { meiyouAppActivate } from './install'
import { session } from './state'

/** Restores the session of the last run, or makes sure that nothing of it is left. */
export function __init() {
  determineGetsystem()
  session.token = storage.get('token') ?? ''
  // What a log-in under way has left, or a session that expired, stays.
  if (!session.token) return resetSession()

  session.userinfo = storage.get('userinfo') || {}
  if (session.isListener) nameConsultTab(session.userinfo.identity_id)
  jpushbine(session.userinfo)
  getUserInfo(session.userinfo.id)
}

/** Finds out what this install is and what the service has turned on for it. */
export function determineGetsystem() {
  session.source_channel = channelOf(app) ?? session.source_channel
  adolescentAlert(app.version)
  getsystem(app.version)
}

export async function getsystem(versions = '') {
  const reply = await api.POSTSYSTEM({ client_type: session.message_type, environment: session.environment, versions })
  if (!reply || !reply.data) return
  const { match_switch, first_order_switch, hide_payment_ios, match, ...data } = reply.data

  const switches: Partial<Switches> = {
    match_switch: Boolean(match_switch),
    first_order_switch: Boolean(first_order_switch),
    hide_payment_ios: Boolean(hide_payment_ios),
  }
  if (match) for (const page of floatPages) switches[page] = Boolean(match[page])
  Object.assign(session, switches)
  Object.assign(store, switches)

  session.client_ip = data.client_ip ?? ''
  session.customer_service_uid = Number(data.customer_service_uid) || 22
  session.debug = Boolean(data.debug)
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
  if (last && sizeOf(version) <= sizeOf(last)) return
  storage.set('oppoAppVersion', version)
  if (storage.get('oppoAppAdolescents') === 1) return
  storage.set('oppoAppAdolescents', 1)
  events.emit('oppoAppAdolescent', {})
}

const floatPages = [
  'messagePage',
  'confessionPage',
  'treeHoleList',
  'treeHoleDetail',
  'psychTestList',
  'psychTestDetail',
] as const

/** The service compares versions as decimal numbers without their first point. */
const sizeOf = (version: string) => Number.parseFloat(version.replace('.', ''))
