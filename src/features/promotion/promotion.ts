import { type Shaped, shape } from '@/common/api/shape'
import type { IconName } from '@/components/Icon'

/** Places in the app that a listener can buy for some days, to be seen first. */
export const Promotion = shape({
  id: 'id',
  name: 'text',
  price: 'value',
  positions: [{ name: 'text' }],
  apply_status: 'number',
  max_purchase: 'value',
})
export type Promotion = Shaped<typeof Promotion>

/** One of them in words and pictures. */
export const Preview = shape({
  package_id: 'id?',
  package_name: 'text',
  name: 'text',
  /** Markup. */
  content: 'kept',
  applys_status: 'number',
})
export type Preview = Shaped<typeof Preview>

/** What so many days cost. */
export const Option = shape({ duration: 'number!', price: 'value' })
export type Option = Shaped<typeof Option>

export const canBuy = (status: number | undefined) => status === -1 || status === 2

/** What stands in place of the button. Any other state shows nothing. */
export const states: Record<number, string | undefined> = { [-2]: '名额已满', 0: '已申请', 1: '已上架' }

/** Each has a look of its own; others come without one. */
export const looks: Record<number, { icon: IconName; tone: 'warm' | 'main' | 'good' } | undefined> = {
  1: { icon: 'medal', tone: 'warm' },
  2: { icon: 'flag', tone: 'main' },
  3: { icon: 'book', tone: 'good' },
}
