import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { onLoad, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { backUrl } from './backUrl'
import { describeClient } from './client'
import { isMobileNumber, isNumberInSequence } from './phone'
import { useChecks } from './useChecks'
import { readLogin, useLogin } from './useLogin'
import { useSmsCode } from './useSmsCode'

type Mode = 'phone' | 'password'

/** Logging in with a number and either a code by SMS or the password. `mayEnter` tells the person when it says no. */
export function useLoginForm(mayEnter: () => boolean) {
  const { title } = usePage()
  const { completeLogin } = useLogin()
  const page = ref<Mode>('phone')
  const form = reactive({ phone: '', code: '', password: '', invite_code: '' })
  const { wrong, passes } = useChecks(form)
  const sms = useSmsCode({ type: 'login', phone: () => form.phone, takesAnyNumber: true })

  onLoad(() => {
    changePageType('phone')
    $user.stopPlay()
  })
  onShow(() => {
    form.invite_code = storage.get('sharecode') ?? ''
  })

  function changePageType(mode: Mode) {
    page.value = mode
    title.value = mode === 'phone' ? '手机号登录' : '账号密码登录'
  }

  const [onLogin, isLoggingIn] = useOneAtATime(async () => {
    const { phone, code, password } = form
    const isReady = passes([
      [isMobileNumber(phone) || isNumberInSequence(phone), 'phone', '手机号格式错误'],
      [page.value !== 'phone' || code.trim(), 'code', '请输入短信验证码'],
      [page.value !== 'password' || password, 'password', '请输入密码'],
    ])
    if (!isReady || !mayEnter()) return
    const reply = await (page.value === 'phone' ? enterWithCode() : enterWithPassword())
    const login = readLogin(reply)
    if (reply && login) await completeLogin(login, { toast: reply.msg, leave: backUrl, delay: 1000 })
  })

  async function enterWithCode() {
    const { phone, code, invite_code } = form
    return api.POSTLOGINPHONE({ phone, code: code.trim(), invite_code, ...(await describeClient()) })
  }

  async function enterWithPassword() {
    const { phone, password } = form
    return api.POSTPCLOGIN({ phone, password, ...(await describeClient()) })
  }

  return { page, form, wrong, sms, changePageType, onLogin, isLoggingIn }
}
