import { api } from '@/common/api'
import { globalData } from '@/common/globalData'
import { TabIndex } from '@/common/routes'
import { isPhoneKey } from '@/common/storageKeys'
import { store } from '@/common/store/state'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { push } from '@/platform/vendors/push'
import { appConfig } from '@/settings'
import { bringDraftsBack, setDraftsAside } from './drafts'
import { claimPages, leavePages } from './leftPages'
import { session } from './state'
import { closeNativeObjView } from './tabGuard'
import { UserInfo } from './types'
import { whileSignedIn } from './whileSignedIn'

export const getToken = () => session.token

/** Whether somebody is signed in; if not, the log-in page opens. */
export async function loginModal() {
  if (session.token) return true
  pages.push('pages/login/login')
  return false
}

export function setUserInfoStorage(record: false, ending?: 'expired'): void
export function setUserInfoStorage(record: UserInfo, token: string): void
/**
 * Signs a person in on this phone, or with false out. After a session that has expired the same person finds their
 * drafts again.
 */
export function setUserInfoStorage(record: UserInfo | false, token = '') {
  if (!record) signOut(token === 'expired')
  else if (token) signIn(record, token)
}

/**
 * Brings the kept record up to date with what a page has read. `token` is the one at the time of asking:
 * what was read for somebody who has left since is dropped.
 */
export function updateUserInfo(changes: Partial<UserInfo>, token: string) {
  if (!token || token !== session.token) return
  const isNews = JSON.stringify({ ...session.userinfo, ...changes }) !== JSON.stringify(session.userinfo)
  if (isNews) signIn({ ...session.userinfo, ...changes } as UserInfo, token)
}

/** Reads the person's record afresh; the kept one stays as it is. */
export async function getUserInfo(userId?: number) {
  const reply = await whileSignedIn(api.POSTCHATUSERINFO({ user_id: userId }, { user: UserInfo }))
  if (!reply?.data?.user) return false
  const { user } = reply.data
  storage.set('user_reg_time', user.reg_time ?? '')
  storage.set('user_identity_id', user.identity_id ?? '')
  return user
}

/** Notifications for this person come to this phone. The next log-in takes the place of this one. */
export function jpushbine(record: Partial<UserInfo>) {
  push.setAlias(`${appConfig.jpushName}_${record.uid ?? record.id}`)
}

/** For the date picker of the profile. */
export async function birthday() {
  const reply = await whileSignedIn(api.GETPERSONAL({ uid: session.userinfo.id }, { birthday: 'text' }))
  if (reply?.data) globalData.$list = { birthday: reply.data.birthday }
}

/** Listeners and counsellors help in the third tab; everybody else looks for help there. */
export function nameConsultTab(identity?: number) {
  tabs.setText(TabIndex.Consult, identity ? '帮助' : '咨询/倾诉')
}

function signIn(record: UserInfo, token: string) {
  const isNewcomer = Number(session.userinfo.id) !== Number(record.id)
  // Another person signs in without a log-out in between.
  if (session.userinfo.id && isNewcomer) signOut(false)
  if (isNewcomer) {
    claimPages(Number(record.id))
    bringDraftsBack(Number(record.id))
  }
  session.token = token
  session.userinfo = record
  closeNativeObjView()
  storage.setTogether({ userinfo: record, token, set_uid: record.id })
  appConfig.loginModal = false
  if (session.isListener) {
    nameConsultTab(record.identity_id)
    // 2 once the listeners' notice has been shown.
    if (storage.get('firstlogin') !== 2) storage.set('firstlogin', 1)
  }
  getUserInfo(record.id)
}

function signOut(hasExpired: boolean) {
  const { id } = session.userinfo
  // Other windows see that the token has gone, and then look here for the reason: that has to be stored before.
  if (hasExpired && id) {
    setDraftsAside(Number(id))
    leavePages(Number(id))
  }
  resetSession()
  // Nobody was signed in. A log-in that is under way still needs what the phone has stored.
  if (hasExpired && !id) return
  forgetPerson(hasExpired ? ['draftsSetAside'] : [])
}

/** Nobody is signed in. */
export function resetSession() {
  leaveSession()
  for (const key of emptied) storage.set(key, '')
}

/** This window forgets who was signed in. What the phone's store knows stays. */
export function leaveSession() {
  events.emit('tuichuToken', {})
  session.token = ''
  session.userinfo = {}
  session.client_id = ''
  store.wallet = {}
  nameConsultTab()
  tabs.setBadge(TabIndex.Messages, '')
}

/** Takes up the session that the phone's store knows. A token without its person is none. */
export function restoreSession() {
  const token = storage.get('token')
  const userinfo = storage.get('userinfo') || undefined
  if (!token || !userinfo?.id) return false
  session.token = token
  session.userinfo = userinfo
  if (session.isListener) nameConsultTab(userinfo.identity_id)
  return true
}

const emptied = [
  'userinfo',
  'token',
  'user_reg_time',
  'user_identity_id',
  'client_id',
  'set_uid',
  'cai_source_channel',
  'pageclick_id',
] as const

/** The next person on this phone finds nothing of this one. */
function forgetPerson(kept: readonly string[] = []) {
  const staying = [...emptied, ...kept]
  for (const key of storage.keys()) if (!isPhoneKey(key) && !staying.includes(key)) storage.remove(key)
}
