import { reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { describeClient } from '@/common/login/client'
import { isMobileNumber, isNumberInSequence } from '@/common/login/phone'
import { readLogin, useLogin } from '@/common/login/useLogin'
import { useSmsCode } from '@/common/login/useSmsCode'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { onLoad, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { backUrl } from './backUrl'

type Mode = 'phone' | 'password'
type Part = 'phone' | 'code' | 'password' | 'agreement'

/** Logging in with a number and either a code by SMS or the password. `isAgreed` tells the person when it says no. */
export function useLoginForm(isAgreed: () => boolean) {
  const { title } = usePage()
  const { completeLogin } = useLogin()
  const page = ref<Mode>('phone')
  const form = reactive({ phone: '', code: '', password: '', invite_code: '' })
  /** What keeps the form from going on. */
  const wrong = ref<Part>()
  const sms = useSmsCode({ type: 'login', phone: () => form.phone, takesAnyNumber: true })

  onLoad(() => changePageType('phone'))
  onShow(() => {
    form.invite_code = storage.get('sharecode') ?? ''
  })

  watch(form, () => {
    wrong.value = undefined
  })

  function changePageType(mode: Mode) {
    page.value = mode
    wrong.value = undefined
    title.value = mode === 'phone' ? '手机号登录' : '账号密码登录'
  }

  const [onLogin, isLoggingIn] = useOneAtATime(async () => {
    wrong.value = findFault()
    if (wrong.value) return
    const reply = await (page.value === 'phone' ? enterWithCode() : enterWithPassword())
    const login = readLogin(reply)
    if (reply && login) await completeLogin(login, { toast: reply.msg, leave: backUrl, delay: 1000 })
  })

  function findFault(): Part | undefined {
    const { phone, code, password } = form
    if (!isMobileNumber(phone) && !isNumberInSequence(phone)) return complain('phone', '手机号格式错误')
    if (page.value === 'phone' && !code.trim()) return complain('code', '请输入短信验证码')
    if (page.value === 'password' && !password) return complain('password', '请输入密码')
    return isAgreed() ? undefined : 'agreement'
  }

  function complain(part: Part, text: string) {
    showToast(text)
    return part
  }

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
