import { ref } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { useForm } from '@/common/use/useForm'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { Login, type Session } from '@/common/user/types'
import { isMobileNumber } from '@/components/form/phone'
import { onLoad, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { backUrl } from './backUrl'
import { describeClient } from './client'
import { readLogin, useLogin } from './useLogin'
import { useSmsCode } from './useSmsCode'

type Mode = 'phone' | 'password'

/** Logging in with a number and either a code by SMS or the password. `mayEnter` tells the person when it says no. */
export function useLoginForm(mayEnter: () => boolean) {
  const { title } = usePage()
  const { completeLogin, leaveLater } = useLogin()
  const mode = ref<Mode>('phone')

  const form = useForm({
    fields: { phone: '', code: '', password: '', invite_code: '' },
    checks: ({ phone, code, password }) => [
      [isMobileNumber(phone) || isNumberInSequence(phone), 'phone', '手机号格式错误'],
      [mode.value !== 'phone' || code, 'code', '请输入短信验证码'],
      [mode.value !== 'password' || password, 'password', '请输入密码'],
    ],
    mayGo: mayEnter,
    async send({ phone, code, invite_code }): Promise<Answer<Session>> {
      const client = await describeClient()
      if (mode.value === 'phone') return readLogin(api.POSTLOGINPHONE({ phone, code, invite_code, ...client }, Login))
      // It goes as it was typed, blanks included.
      const { password } = form.fields
      return readLogin(api.POSTPCLOGIN({ phone, password, ...client }, Login))
    },
    isTaken: Boolean,
    onTaken: ({ msg, data }) => completeLogin(data as Session, { toast: msg, leave: backUrl, delay: 1000 }),
  })
  const sms = useSmsCode({ type: 'login', phone: () => form.fields.phone, takesAnyNumber: true })

  onLoad(() => {
    changeMode('phone')
    $user.stopPlay()
  })
  usePageScope().listen('joinedSession', () => leaveLater(backUrl, 0))
  onShow(() => {
    form.fields.invite_code = storage.get('sharecode') ?? ''
  })

  function changeMode(next: Mode) {
    mode.value = next
    title.value = next === 'phone' ? '手机号登录' : '账号密码登录'
  }

  return { mode, form, sms, changeMode }
}

/** The service's own numbers for trying things out: 1021234, and behind it 1 to 1100. */
export function isNumberInSequence(text: string) {
  const rest = text.match(/^1021234(\d+)$/)?.[1]
  return rest !== undefined && Number(rest) >= 1 && Number(rest) <= 1100
}
