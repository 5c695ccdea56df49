import { api } from '@/common/api'
import { askWith } from '@/common/api/endpoint'
import type { Answer } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { usePageScope } from '@/common/use/usePageScope'
import { Login, type Session } from '@/common/user/types'
import { isMobileNumber } from '@/components/form/phone'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { onBack, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { backUrl } from './backUrl'
import { forgetParkedLogin, parkedLogin } from './parked'
import { showBlocked, useLogin } from './useLogin'
import { useSmsCode } from './useSmsCode'

/** The number belongs to another account of the same person: its session takes the place of this one. */
const JOINED = 407
const BLOCKED = 405

/** Binds a number to the account. With the query `type=login` that also ends a log-in which waits for it. */
export function useSetPhone() {
  const page = usePage<'pages/module_my/set_phone'>()
  const { query, title } = page
  const { completeLogin, leaveLater } = useLogin()
  /** A log-in waits for the number: its person has no session yet. */
  const isPending = () => query.type === 'login' && Boolean(parkedLogin().token)
  if (isPending()) {
    title.value = '绑定手机号'
    // The person has got in another way.
    usePageScope().listen('joinedSession', () => leaveLater(backUrl, 0))
  }

  let hasExpired = false
  // The log-in has expired, and the log-in page was opened above: a person who goes back from there is taken home.
  onShow(() => {
    if (hasExpired) pages.switchTab('pages/home/home')
  })

  onBack(() => {
    const mustAsk = isPending()
    if (mustAsk) askToLeave()
    return mustAsk
  })

  /** The log-in for which the number is being sent. None when a signed-in person changes theirs. */
  let waiting: Partial<Session> = {}

  const form = useForm({
    fields: { phone: '', sms_code: '' },
    checks: ({ phone, sms_code }) => [
      [isMobileNumber(phone), 'phone', '手机号格式错误'],
      [sms_code, 'sms_code', '请输入验证码'],
    ],
    send(fields): Promise<Answer<Login>> {
      waiting = isPending() ? parkedLogin() : {}
      return waiting.token ? bindParked(waiting.token, fields) : api.POSTUSERBINDUPDATE(fields, Login)
    },
    isTaken(reply) {
      // The person has given up that log-in meanwhile, or it has expired.
      if (waiting.token && waiting.token !== parkedLogin().token) return false
      if (reply && [1, JOINED].includes(reply.code)) return true
      if (!reply) tellFailure(reply)
      else if (reply.code === BLOCKED) showBlocked(reply.msg)
      else showToast(reply.msg)
      return false
    },
    async onTaken({ code, msg, data }) {
      const ending = { toast: '绑定成功', leave: () => pages.switchTab('pages/my/my'), delay: 1000 }
      if (waiting.token) {
        const { token, user } = code === JOINED ? (data ?? {}) : waiting
        if (!token || !user) return showToast(msg)
        return completeLogin({ token, user }, ending)
      }
      showToast(ending.toast, { icon: 'success' })
      await leaveLater(ending.leave, ending.delay)
    },
  })
  const sms = useSmsCode({ type: 'binding', phone: () => form.fields.phone })

  /** Binds the number of a waiting log-in. It survives a wrong code, but not a token that the service refuses. */
  async function bindParked(token: string, fields: { phone: string; sms_code: string }) {
    const stopListening = events.on('tuichuToken', () => {
      forgetParkedLogin()
      hasExpired = true
      showToast('登录已失效，请重新登录')
    })
    const reply = await askWith({ token, authorization: token }, api.POSTUSERBINDUPDATE, fields, Login)
    stopListening()
    return reply
  }

  async function askToLeave() {
    const isSure = await page.showModal({
      title: '确认要退出吗?',
      content: '退出绑定手机号流程，此次登录即失效，同时返回首页',
      confirmText: '确认',
    })
    // The number may have been bound while the question was open.
    if (!isSure || !isPending()) return
    forgetParkedLogin()
    pages.switchTab('pages/home/home')
  }

  return { form, sms }
}
