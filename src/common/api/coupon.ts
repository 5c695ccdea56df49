import { post } from './endpoint'

/** As payment sheets offer it. */
export interface PayCoupon {
  id: number | string
  /** Taken off, in yuan. */
  price: number | string
  price_text: string
  price_text_cn: string
  min_price_text: string
  description: string
  expir_reminder_text: string
  use_expire_time_text: string
  limit_use_text: string
  /** Chosen by the service. */
  is_select?: number | boolean
}

/** How many units are asked for; `pc_num` is what older versions read. */
export interface Units {
  purchase_num?: number | string
  pc_num?: number | string
}

export const coupon = {
  POSTCOUPONGIVE: post('coupon/CouponGive/create'),
  POSTCOUPONGIVERECEIVE: post('coupon/CouponGive/receive'),
  GETEXPERIENCELIST: post('coupon/CouponUser/getExperienceList'),
  takeTrialCoupon: post<{ ids: number | string; op: 1; gift_method: '5' }>('coupon/CouponTemplate/receiveExperienceV2'),
  POSTTCOUPONSLISTUSE: post('coupon/CouponUser/getPageListUse'),
  POSTTCOUPONSLISTUSEV: post<
    Units & { services_id: number | string; tab: 1 | 2 },
    { list?: PayCoupon[]; be_used?: number }
  >('coupon/CouponUser/getPageListUseV2'),
  POSTTCOUPONSLIST: post('coupon/CouponUser/getPageListV2'),
  POSTMESSAGEREMIND: post('coupon/CouponUser/remind'),
}
