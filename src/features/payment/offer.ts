import { type Shaped, shape } from '@/common/api/shape'

/** A coupon as payment sheets offer it. */
export const PayCoupon = shape({
  id: 'id',
  /** Taken off, in yuan. 0 where it is a share of the price: what that comes to stands in the offer. */
  price: 'count',
  price_text: 'text',
  price_text_cn: 'text',
  min_price_text: 'text',
  description: 'text',
  expir_reminder_text: 'text',
  use_expire_time_text: 'text',
  limit_use_text: 'text',
  /** Chosen by the service. */
  is_select: 'flag',
})
export type PayCoupon = Shaped<typeof PayCoupon>

/** What the service would sell now, for this count and coupon. */
export const OrderConfirm = shape({
  teacher: { headimg: 'text', nickname: 'text', number: 'text' },
  confirm_service: {
    name: 'text',
    service_package_name: 'text',
    service_minute: 'text',
    service_day: 'text',
    unit_price_des: 'text',
    discount_tip: 'text',
  },
  /** Yuan. */
  pay_price: 'number!',
  origin_price_show: 'value',
  /** The buyer chooses a count. */
  is_define: 'flag',
  end_type: 'number',
  order_category: 'number',
  placing_phone: 'text?',
})
export type OrderConfirm = Shaped<typeof OrderConfirm>
