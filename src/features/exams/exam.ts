import { type Shaped, shape } from '@/common/api/shape'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

/** A psychological test, as lists show it. */
export const Exam = shape({
  id: 'id',
  name: 'text',
  /** Markup of the service. */
  introduction: 'kept?',
  cover_images: 'text?',
  /** 0 free, 1 free for those who follow the official account, else paid. */
  type: 'number',
  price: 'value',
  /** People who have taken it. */
  order_count: 'value',
  /** A picture, shown again on the payment page. */
  cover: 'text?',
})
export type Exam = Shaped<typeof Exam>

export const labelOf = ({ type, price }: Exam) => {
  if (type === 0) return '免费'
  if (type === 1) return '关注公众号免费'
  return price === undefined ? '' : `¥${price}`
}

export const openExam = ({ id }: Exam) => pages.push('pages/module_home/exam/details', { id })

/** Opens the payment page for an order that exists. */
export function openPayment(order_sn: string, { id, name, price, cover }: Exam) {
  storage.set('pay_param', { order_sn, id, name, price, image: cover })
  return pages.push('pages/module_home/exam/skype', { order_sn, id })
}
