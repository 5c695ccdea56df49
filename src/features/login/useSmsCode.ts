import { computed, nextTick, ref } from 'vue'
import { api } from '@/common/api'
import { tellFailure } from '@/common/api/success'
import { useCountdown } from '@/common/use/useCountdown'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { isMobileNumber } from '@/components/form/phone'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'

const WAIT_S = 60

interface Options {
  /** What the code is for, in the service's words. */
  type: 'login' | 'binding' | 'set_password' | 'findpwd'
  phone: () => string
  /** The log-in sends whatever was typed. */
  takesAnyNumber?: boolean
  /** A refused request leaves the button ready. */
  waitsOnlyWhenSent?: boolean
}

/** Asks for a code by SMS, behind the captcha when the service wants one, and then not again for a minute. */
export function useSmsCode({ type, phone, takesAnyNumber, waitsOnlyWhenSent }: Options) {
  /** Seconds until the next code can be asked for. */
  const { secondsLeft, start: startWaiting } = useCountdown()
  /** Unknown until the service has answered. */
  const needsCaptcha = ref<boolean>()

  async function readSwitch() {
    const reply = await api.POSTSMSGETCONFIG({}, { captcha: 'flag' })
    if (reply?.data) needsCaptcha.value = Boolean(reply.data.captcha)
  }
  onShow(readSwitch)

  /** Needs either what opens the captcha, or the ticket that a passed one gave: it pays for one code. */
  const [ask, isSending] = useOneAtATime(async (openCaptcha?: () => unknown, ticket?: { request_id: string }) => {
    if (secondsLeft.value > 0) return
    const number = phone()
    if (!number) return showToast('请输入手机号')
    if (!takesAnyNumber && !isMobileNumber(number)) return showToast('手机号格式错误')
    if (needsCaptcha.value === undefined) {
      await readSwitch()
      // A captcha that is wanted comes onto the page first.
      await nextTick()
    }
    if (needsCaptcha.value && !ticket) return openCaptcha?.()

    const reply = await api.GETSENDPHONECODE({ phone: number, type, ...ticket })
    if (!reply) return tellFailure(reply)
    const isSent = reply.code === 1
    showToast(reply.msg, { icon: isSent ? 'success' : 'none' })
    if (isSent || !waitsOnlyWhenSent) startWaiting(WAIT_S)
  })

  return {
    secondsLeft,
    label: computed(() => (secondsLeft.value ? `${secondsLeft.value} 秒后重试` : '获取验证码')),
    isSending,
    needsCaptcha,
    getCode: (openCaptcha?: () => unknown) => ask(openCaptcha),
    getCodeWith: ({ request_id = '' }: { request_id?: string }) => ask(undefined, { request_id }),
  }
}
