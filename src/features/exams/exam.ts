import { type Shaped, shape } from '@/common/api/shape'

/** A psychological test, as lists show it. */
export const Exam = shape({
  id: 'id',
  name: 'text',
  /** Markup of the service. */
  introduction: 'text?',
  cover_images: 'text?',
  /** 0 free, 1 free for those who follow the official account, else paid. */
  type: 'number',
  price: 'value',
  /** People who have taken it. */
  order_count: 'value',
})
export type Exam = Shaped<typeof Exam>

export const labelOf = ({ type, price }: Exam) => {
  if (type === 0) return '免费'
  return type === 1 ? '关注公众号免费' : `¥${price}`
}
