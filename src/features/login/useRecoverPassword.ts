import { reactive } from 'vue'
import { api } from '@/common/api'
import { tellFailure } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { isMobileNumber } from './phone'
import { useAgreement } from './useAgreement'
import { useChecks } from './useChecks'
import { useSmsCode } from './useSmsCode'

/** A new password for somebody who cannot log in: the phone proves who they are. */
export function useRecoverPassword() {
  const leaveLater = useLeaveLater()
  const form = reactive({ phone: '', code: '', password: '', confirm_password: '' })
  const { wrong, passes } = useChecks(form)
  const { isXY, isMissing, isAgreed } = useAgreement()
  const sms = useSmsCode({ type: 'findpwd', phone: () => form.phone })

  const [recover, isRecovering] = useOneAtATime(async () => {
    const { phone } = form
    const [code, password, confirm_password] = [form.code, form.password, form.confirm_password].map((text) =>
      text.trim(),
    )
    const isReady = passes([
      [phone, 'phone', '请输入手机号'],
      [isMobileNumber(phone), 'phone', '手机号格式错误'],
      [code, 'code', '请输入短信验证码'],
      [password, 'password', '请输入密码'],
      [confirm_password, 'confirm_password', '请输入确认密码'],
      [password === confirm_password, 'confirm_password', '密码与确认密码不一致'],
    ])
    if (!isReady || !isAgreed()) return

    const reply = await api.POSTRETRIEVEPWD({ phone, code, password, confirm_password })
    if (!reply) return tellFailure(reply)
    if (reply.code !== 1) return showToast(reply.msg)
    showToast(reply.msg === 'success' ? '修改成功' : reply.msg, { icon: 'success' })
    const isAlone = pages.stack.length === 1
    await leaveLater(() => (isAlone ? pages.replace('pages/login/login') : pages.back()))
  })

  return { form, wrong, sms, isXY, isMissing, recover, isRecovering }
}
