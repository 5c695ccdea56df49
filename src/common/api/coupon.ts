import { post } from './endpoint'

/** How many units are asked for; `pc_num` is what older versions read. */
export interface Units {
  purchase_num?: number | string
  pc_num?: number | string
}

export const coupon = {
  POSTCOUPONGIVE: post<{
    fid: string
    mark_id: string
    price: number
    min_price: number
    hour: number
    /** 0 everything, 1 packages, 2 calls, 3 text. */
    services_type: number[]
  }>('coupon/CouponGive/create'),
  POSTCOUPONGIVERECEIVE: post<{ id: number }>('coupon/CouponGive/receive'),
  /** 1 what can be used, 2 the rest. */
  GETEXPERIENCELIST: post<{ tab: 1 | 2 }>('coupon/CouponUser/getExperienceList'),
  // What the home tab offers: to newcomers, and to those who have been away
  readNewcomerGift: post('coupon/CouponTemplate/getNewUser'),
  readReturnCoupons: post('coupon/CouponTemplate/getOldUserReturnList'),
  /** `op` 0 turns them down. A gift for newcomers has the method 5, coupons for a return 6. */
  takeCoupons: post<{ ids: string; op: 0 | 1; gift_method: '5' | '6' }>('coupon/CouponTemplate/receive'),
  readCouponTasks: post('coupon/CouponTasks/getList'),
  takeTrialCoupon: post<{ ids: number; op: 1; gift_method: '5' }>('coupon/CouponTemplate/receiveExperienceV2'),
  POSTTCOUPONSLISTUSE: post<{ order_type: string; listener_uid: string; money: string; availableactive: 0 | 1 }>(
    'coupon/CouponUser/getPageListUse',
  ),
  POSTTCOUPONSLISTUSEV: post<Units & { services_id: number | string; tab: 1 | 2 }>(
    'coupon/CouponUser/getPageListUseV2',
  ),
  POSTTCOUPONSLIST: post<{ tab: 1 | 2 | 3; page: number; limit: number; cate: '' }>('coupon/CouponUser/getPageListV2'),
  POSTMESSAGEREMIND: post('coupon/CouponUser/remind'),
}
