import { post } from './endpoint'

export const coupon = {
  POSTCOUPONGIVE: post('coupon/CouponGive/create'),
  POSTCOUPONGIVERECEIVE: post('coupon/CouponGive/receive'),
  GETEXPERIENCELIST: post('coupon/CouponUser/getExperienceList'),
  takeTrialCoupon: post<{ ids: number | string; op: 1; gift_method: '5' }>('coupon/CouponTemplate/receiveExperienceV2'),
  POSTTCOUPONSLISTUSE: post('coupon/CouponUser/getPageListUse'),
  POSTTCOUPONSLISTUSEV: post('coupon/CouponUser/getPageListUseV2'),
  POSTTCOUPONSLIST: post('coupon/CouponUser/getPageListV2'),
  POSTMESSAGEREMIND: post('coupon/CouponUser/remind'),
}
