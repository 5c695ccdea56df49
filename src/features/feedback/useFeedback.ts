import { api } from '@/common/api'
import { $store } from '@/common/store'
import { setBaseImage } from '@/common/tools/addresses'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePictures } from '@/common/use/usePictures'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

const MOST_PICTURES = 4
const LEAVE_MS = 1500

/** Complaints about the service, and proposals. */
export function useFeedback() {
  const leaveLater = useLeaveLater()
  const { paths, tiles } = usePictures(MOST_PICTURES)

  const types = [
    '倾听师质量',
    '功能使用异常',
    '功能优化建议',
    '高端服务问题',
    ...($store.hide_payment_ios ? [] : ['套餐订单问题']),
    '其他问题',
  ]

  const form = useForm({
    fields: { type: '', message: '', object: '', pictures: paths, phone: '' },
    draft: 'feedback',
    checks: ({ type, message, phone }) => [
      [type, 'type', '请选择反馈类型'],
      [message, 'message', '请填写反馈内容'],
      [phone, 'phone', '请填写联系方式'],
    ],
    send: ({ pictures, ...written }) => api.POSTGETFEEDBACK({ ...written, pic: pictures.map(setBaseImage).join() }),
    async onTaken() {
      showToast('提交成功', { icon: 'success' })
      await leaveLater(() => pages.switchTab('pages/my/my'), LEAVE_MS)
    },
  })

  return {
    form,
    tiles,
    types,
    /** A second tap on a type takes it back. */
    toggle(type: string) {
      form.fields.type = form.fields.type === type ? '' : type
    },
    /** A person who has to log in first finds the form as they left it. */
    submit: async () => (await $user.loginModal()) && form.submit(),
  }
}
