import { type Shaped, shape } from '@/common/api/shape'

/** What newcomers get, so that their first talk costs nothing. */
export const Gift = shape({
  data: {
    /** 1: there is one. */
    status: 'number',
    /** It has to be claimed before it can be used. */
    is_receive: 'flag',
  },
  list: {
    experience: [{ id: 'id', name: 'text', description: 'text', price_text: 'text', button: 'text' }],
    coupon: [
      {
        id: 'id',
        price_text: 'text',
        min_price_text: 'text',
        hour_text: 'text',
        description: 'text',
        button: 'text',
      },
    ],
    benefit: [{ label: 'text', pic: 'text', description: 'text' }],
  },
})
export type Gift = Shaped<typeof Gift>

/** Listeners who are there now, for somebody who has not talked yet. */
export const Invitation = shape({
  status: 'number',
  tip: 'text',
  count: 'value',
  list: [{ headimg: 'text', nickname: 'text' }],
})
export type Invitation = Shaped<typeof Invitation>

/** For somebody who has paid before and has been away. */
export const ReturnCoupon = shape({
  id: 'id',
  name: 'text',
  price_text: 'text',
  min_price_text: 'text',
  description: 'text',
  limit_use_text: 'text',
})
export type ReturnCoupon = Shaped<typeof ReturnCoupon>

/** Brings a coupon once it has been done so many times. */
export const CouponTask = shape({
  name: 'text',
  number: 'count',
  order_number: 'count',
  is_complete: 'flag',
  coupon_template: 'text',
})
export type CouponTask = Shaped<typeof CouponTask>
