import { type Shaped, shape } from '@/common/api/shape'
import { PayCoupon } from '@/features/payment/offer'

/** A service or package that a listener sells. */
export const ServiceItem = shape({
  id: 'id',
  /** The kind of order: 1 text, 2 call, from 3 to 6 packages. */
  type: 'number',
  name: 'text',
  name_des: 'text',
  new_name_des: 'text',
  discount_des: 'text',
  unit_price_des: 'text',
  logo: 'text',
  price: 'value',
  /** Bought by count, from `pc_num` on. */
  is_define: 'flag',
  pc_num: 'number',
  /** What one unit contains. */
  day: 'value',
  minutes: 'value',
  /** Chosen by the service. */
  is_select: 'flag',
})
export type ServiceItem = Shaped<typeof ServiceItem>

export const Category = shape({ name: 'text', is_select: 'flag', single: [ServiceItem], multiple: [ServiceItem] })
export type Category = Shaped<typeof Category>

export const itemsIn = ({ single = [], multiple = [] }: Category) => [...single, ...multiple]

export const OfferedCoupon = shape({
  ...PayCoupon,
  /** 2: takes off a share of the price, which `price_text_format` writes. */
  type: 'number',
  price_text_format: { price: 'value', unit: 'text' },
  /** Milliseconds for which it can still be used. */
  countdown: 'count',
})
export type OfferedCoupon = Shaped<typeof OfferedCoupon>
