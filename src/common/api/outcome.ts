import type { PagePath } from '@/common/routes'
import { hideLoading, showModal, showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { hands, sessionToken } from './hands'
import type { Answer, Reply } from './reply'

/** Codes that mean the same for every request. All others are for the caller. */
export const ReplyCode = {
  Failed: 0,
  LoginRequired: 401,
  LoggedInElsewhere: 409,
  Notice: 501,
  SessionInvalid: 4001,
  Halt: 4007,
} as const

/** Pages that somebody without a session may stay on. */
const publicPages: readonly string[] = [
  'pages/utterance/utterance',
  'pages/home/home',
  'pages/mind/mind',
  'pages/module_mind/fordetails',
  'pages/module_home/exam/exam',
  'pages/module_home/news',
  'pages/module_home/content',
  'pages/module_home/sleepaudi',
  'pages/module_home/audilist',
  'pages/module_home/audiplay',
] satisfies PagePath[]

export const isPublic = (path: string) => publicPages.includes(path)

/** What ordinary requests and those of `InitialRequest` do differently with a reply. */
export interface Road {
  refused(reply: Reply): Answer
  /** The session has ended because the account was signed in elsewhere. */
  signedInElsewhere(msg: string | undefined, session: string): void
  passed?(): void
}

/** Deals with a reply that concerns the whole app; gives the caller what is left. `session` is the token at the time of sending. */
export function settle(reply: Reply, session: string, road: Road): Answer {
  switch (reply.code) {
    case ReplyCode.Failed:
      return road.refused(reply)

    case ReplyCode.LoggedInElsewhere:
      if (!hasSuccessor(session)) {
        endSession()
        road.signedInElsewhere(reply.msg, session)
      }
      return false

    case ReplyCode.LoginRequired:
    case ReplyCode.SessionInvalid:
      if (hasNewSession(session) || appConfig.loginModal) return false
      appConfig.loginModal = true
      endSession('expired')
      openLoginSoon(session)
      return false

    case ReplyCode.Halt:
      hideLoading()
      // A page that sends five requests gets this reply five times, but must be left by a single back.
      if (hands.pages.top?.path !== 'pages/module_home/empty') hands.pages.push('pages/module_home/empty')
      return false

    case ReplyCode.Notice:
      hideLoading()
      showNote(reply.msg)
      return false

    default:
      road.passed?.()
      return reply
  }
}

export const showNote = (text: string) => showToast(text, { mask: true })

/** The ways in which the service itself can fail, told to the person. */
export function showStatus(status: number | undefined) {
  if (status === 503) showNote('服务器繁忙,请稍候重试503')
  if (status === 404) showNote('数据接口不存在')
  if (status === 500) showNote('数据接口错误，请联系客服')
}

/** Once at a time; whoever is on a page for signed-in people is taken home afterwards. */
export async function showSignedInElsewhere(msg: string | undefined) {
  const { store, pages } = hands
  store.is_tokenPop = true
  const top = pages.top?.path
  await showModal({
    title: '温馨提示',
    content: msg || '您的账号在另一端有登录过，需要重新登录',
    showCancel: false,
    confirmText: '知道了',
  })
  store.is_tokenPop = false
  if (top && !isPublic(top) && !sessionToken()) hands.pages.switchTab('pages/home/home')
}

/** Whether somebody has signed in since, perhaps in another window: an old reply must not sign them out or in. */
export function hasNewSession(session: string) {
  const now = storage.get('token') || sessionToken()
  return now !== '' && now !== session
}

/** Whether another session has taken the place of this one, or is about to: whoever logs in once more ends their own. */
export const hasSuccessor = (session: string) =>
  hasNewSession(session) || Boolean(hands.pages.top?.path.startsWith('pages/login/'))

function endSession(ending?: 'expired') {
  hideLoading()
  hands.session.setUserInfoStorage(false, ending)
}

const LOGIN_DELAY_MS = 1000
let loginTimer: ReturnType<typeof setTimeout> | undefined

function openLoginSoon(session: string) {
  clearTimeout(loginTimer)
  loginTimer = setTimeout(() => {
    if (hands.pages.top && !hasSuccessor(session)) hands.pages.push('pages/login/login')
  }, LOGIN_DELAY_MS)
}
