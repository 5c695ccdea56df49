import { api } from '@/common/api'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { isMobileNumber } from '@/components/form/phone'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { useAgreement } from './useAgreement'
import { useSmsCode } from './useSmsCode'

/** A new password for somebody who cannot log in: the phone proves who they are. */
export function useRecoverPassword() {
  const leaveLater = useLeaveLater()
  const { hasAgreed, isMissing, checkAgreement } = useAgreement()

  const form = useForm({
    fields: { phone: '', code: '', password: '', confirm_password: '' },
    checks: ({ phone, code, password, confirm_password }) => [
      [phone, 'phone', '请输入手机号'],
      [isMobileNumber(phone), 'phone', '手机号格式错误'],
      [code, 'code', '请输入短信验证码'],
      [password, 'password', '请输入密码'],
      [confirm_password, 'confirm_password', '请输入确认密码'],
      [password === confirm_password, 'confirm_password', '密码与确认密码不一致'],
    ],
    mayGo: checkAgreement,
    send: api.POSTRETRIEVEPWD,
    onTaken({ msg }) {
      showToast(msg === 'success' ? '修改成功' : msg, { icon: 'success' })
      const isAlone = pages.stack.length === 1
      return leaveLater(() => (isAlone ? pages.replace('pages/login/login') : pages.back()))
    },
  })
  const sms = useSmsCode({ type: 'findpwd', phone: () => form.fields.phone })

  return { form, sms, hasAgreed, isMissing }
}
