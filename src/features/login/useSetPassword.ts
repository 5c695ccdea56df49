import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { useChecks } from './useChecks'
import { useSmsCode } from './useSmsCode'

/** 6 to 16 characters with a digit, a letter and something that is neither. */
export const isStrong = (password: string) =>
  password.length >= 6 && password.length <= 16 && [/\d/, /[a-z]/i, /[^\da-z]/i].every((kind) => kind.test(password))

/** Sets the password of the signed-in person, who proves to hold the bound phone. Afterwards they log in anew. */
export function useSetPassword() {
  const leaveLater = useLeaveLater()
  const phone = ref('')
  const form = reactive({ code: '', password: '', again: '' })
  const { wrong, passes } = useChecks(form)
  const sms = useSmsCode({ type: 'set_password', phone: () => phone.value, waitsOnlyWhenSent: true })

  onLoad(async () => {
    if (!$user.getToken()) return
    const reply = await api.POSTSETUCONTENT()
    phone.value = reply?.data?.phone ?? ''
  })

  const [save, isSaving] = useOneAtATime(async () => {
    const [code, password, again] = [form.code, form.password, form.again].map((text) => text.trim())
    const isReady = passes([
      [code, 'code', '请输入短信验证码'],
      [password, 'password', '请输入密码'],
      [again, 'again', '请再次输入密码'],
      [password === again, 'again', '请输入相同密码'],
      [isStrong(password), 'password', '密码必须由数字、字母、特殊字符组合,请输入6-16位'],
    ])
    if (!isReady) return

    const reply = await api.POSTUSERBINDUPDATE({ sms_code: code, set_password: password })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg, { icon: 'success' })
    if ($user.token && (await api.POSTLOGOUT())) leaveAccount()
    await leaveLater(() => pages.switchTab('pages/my/my'))
  })

  return { phone, form, wrong, sms, save, isSaving }
}
