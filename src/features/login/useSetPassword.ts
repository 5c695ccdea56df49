import { ref } from 'vue'
import { api } from '@/common/api'
import { askInBackground } from '@/common/api/endpoint'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { useSmsCode } from './useSmsCode'

/** 6 to 16 characters with a digit, a letter and something that is neither. */
export const isStrong = (password: string) =>
  password.length >= 6 && password.length <= 16 && [/\d/, /[a-z]/i, /[^\da-z]/i].every((kind) => kind.test(password))

/** Sets the password of the signed-in person, who proves to hold the bound phone. Afterwards they log in anew. */
export function useSetPassword() {
  const page = usePage()
  const leaveLater = useLeaveLater()
  /** The bound number, to which the code goes. */
  const phone = ref('')

  /** The session that the password is sent in. */
  let token = ''

  const form = useForm({
    fields: { code: '', password: '', again: '' },
    async read() {
      const reply = await api.POSTSETUCONTENT({}, { phone: 'text' })
      if (!reply?.data) return
      phone.value = reply.data.phone
      return {}
    },
    checks: ({ code, password, again }) => [
      [code, 'code', '请输入短信验证码'],
      [password, 'password', '请输入密码'],
      [again, 'again', '请再次输入密码'],
      [password === again, 'again', '请输入相同密码'],
      [isStrong(password), 'password', '密码必须由数字、字母、特殊字符组合,请输入6-16位'],
    ],
    send({ code, password }) {
      token = $user.token
      return api.POSTUSERBINDUPDATE({ sms_code: code, set_password: password })
    },
    async onTaken({ msg }) {
      showToast(msg, { icon: 'success' })
      if ($user.token === token) {
        askInBackground(api.POSTLOGOUT)
        leaveAccount('expired')
        // Whoever has gone on to something else finds it again behind the log-in.
        if (!page.isTop()) pages.push('pages/login/login')
      }
      await leaveLater(() => pages.switchTab('pages/my/my'))
    },
  })
  const sms = useSmsCode({ type: 'set_password', phone: () => phone.value, waitsOnlyWhenSent: true })

  return { phone, form, sms }
}
