import { api } from '@/common/api'
import { hasNewSession } from '@/common/api/outcome'
import type { Answer, Reply } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { newestAnswer } from '@/common/use/newest'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { type Login, nobody, type Session } from '@/common/user/types'
import { events } from '@/platform/events'
import { dismissDialog, showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { identifiers } from '@/platform/vendors/identifiers'
import { forgetParkedLogin, parkLogin } from './parked'

const BLOCKED = 405

interface Ending {
  toast: string
  /** For payments through WeChat. An empty one removes what was kept; without one that stays. */
  pay_openid?: string
  /** A browser gets no notifications and came through no app store. */
  isInBrowser?: boolean
  /** How the page closes, and after how many milliseconds. */
  leave: () => unknown
  delay: number
}

/** The account is blocked: what the service says about it stands until it has been read. */
export function showBlocked(content: string) {
  showModal({ title: '温馨提示', content, showCancel: false, confirmText: '我知道了' })
}

/**
 * Waits for a log-in that is being asked for. False when the reply brings no session, and the person has been told why. Also
 * when it is late: on a weak network people try once more before the answer has come, and of the sessions that the service
 * gives them it knows only the newest. Nobody else's place is taken either.
 */
export const [readLogin] = newestAnswer(
  async (
    isWanted,
    asking: Promise<Answer<Login>>,
    tellBlocked: typeof showBlocked = showBlocked,
  ): Promise<false | (Reply & { data: Session })> => {
    const before = $user.token
    const reply = await asking
    const { token, user, openid } = reply?.data ?? {}
    const isSamePerson = user && idOf(user) === $user.userinfo.id
    if (!isWanted() || (hasNewSession(before) && !isSamePerson)) return false

    if (!reply) tellFailure(reply)
    else if (reply.code === BLOCKED) tellBlocked(reply.msg)
    else if (token && user) return { ...reply, data: { token, user, openid } }
    else showToast(reply.msg)
    return false
  },
)

/** The end that all ways to log in share. */
export function useLogin() {
  const page = usePage()
  const leaveLater = useLeaveLater()

  /** Signs the person in on this phone, connects anew and leaves the page. */
  async function completeLogin({ token, user }: Session, { toast, leave, delay, ...ending }: Ending) {
    // What is being told is about the session that this one takes the place of.
    if ($store.is_tokenPop) dismissDialog()
    showToast(toast, { icon: 'success' })
    forgetParkedLogin()
    // Another account was refused before.
    storage.remove('uToast')
    $user.setUserInfoStorage({ ...user, id: idOf(user) }, token)
    if (ending.pay_openid) storage.set('pay_openid', ending.pay_openid)
    else if (ending.pay_openid === '') storage.remove('pay_openid')
    if (!ending.isInBrowser) $user.jpushbine(user)
    $user.registeredSource(2)
    // The new connection is bound with the new token, so it opens last.
    $store.Close()
    $user.CurrentToUser = nobody()
    $store.Open()
    if (!ending.isInBrowser && $user.is_ios) reportAttribution()
    $user.birthday()
    // The person has left this log-in page and opened another one: that one closes, too.
    if (!page.isTop()) events.emit('joinedSession', {})
    await leaveLater(leave, delay)
  }

  /** After a log-in with WeChat, QQ or Apple. An account without a phone number waits until one is bound. */
  async function completeProviderLogin(login: Session, ending: Omit<Ending, 'toast' | 'delay'>) {
    if (login.user.is_phone === 1) await completeLogin(login, { toast: '登录成功', delay: 500, ...ending })
    // Whoever has left the log-in is not called back for it.
    else if (page.isTop()) await parkLogin(login)
  }

  return { completeLogin, completeProviderLogin, leaveLater }
}

const idOf = ({ id, uid }: Session['user']) => id || uid || 0

async function reportAttribution() {
  api.POSTADSSERVICE({ ads_token: await identifiers.attributionToken() })
}
