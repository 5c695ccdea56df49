import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { sourceField } from './details'
import { OrderStatus } from './order'
import { tellAnew } from './orderActions'
import { readParties } from './parties'

export const categories = [
  '不需要了/问题已解决',
  '下错单/话题不匹配',
  '接单中/没人接听/太久不回复',
  '通讯问题',
  '问题没有得到解决/倾听者态度不好',
  '其他',
]

export const accounts = [
  { value: 1, text: '退款到钱包', note: '预计1个工作日内到账(钱包金额不支持转出)' },
  {
    value: 2,
    text: '原路返回',
    note: '退回支付账号，如同时使用余额及支付宝，将分开退回，预计8个工作日内到账',
  },
] as const

const Refundable = shape({ status_code: 'number', money: 'text', pay_price: 'text' })

/** Asks for an order's money back. Once that is done, its details stand here in place of the form. */
export function useRefund() {
  const parties = readParties()
  /** As the service has it: an address can name any sum. */
  let money: string | undefined
  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: `refund_${parties.order_id}`,
    isSingle: true,
    async count() {
      const fields = { order_id: parties.order_id, ...sourceField() }
      const reply = await api.POSTUSERORDERDETAILS(fields, { order_data: { order: Refundable } })
      if (reply === null) return
      const order = reply ? reply.data?.order_data?.order : undefined
      money = order?.money || order?.pay_price
      // Where the service does not tell, it decides about the application all the same.
      return Number(order?.status_code === OrderStatus.Refunding)
    },
    send: (fields: { contact: string; content: string; cate: string; staus: 1 | 2 }) =>
      api.POSTORDERYOURREFUND({ ...parties, ...(money && { money }), ...fields, radio: '' }),
  })

  return useForm({
    fields: { contact: '', content: '', cate: categories[1], staus: 2 as 1 | 2 },
    draft: `refund_${parties.order_id}`,
    checks: ({ contact, content }) => [
      [contact, 'contact', '请输入联系方式'],
      [content, 'content', '请输入退款原因'],
    ],
    send: apply,
    async onTaken() {
      showToast('申请成功', { icon: 'success', mask: true })
      tellAnew(parties.order_id, 'refundAsked')
      await leaveLater(() => pages.replace('pages/module_my/order_refund_detail', parties))
    },
  })
}
