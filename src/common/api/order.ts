import type { Units } from './coupon'
import { post } from './endpoint'

export interface OrderFields extends Units {
  phone?: string
  service_id: number | string
  coupon_id: number | string
  client_type: number
  client_id: string | number
  /** The message on whose card it was offered. */
  chat_id?: number | string
  me_content: string
}

/** Minutes with a listener, paid one by one as they are talked. */
interface MinuteOrderFields {
  /** The listener of the two. Customer service names neither. */
  teacher_id?: number
  mark_id?: string | number
  service_id: number | string
  coupons_id: ''
  client_type: number
  client_id: string | number
}

/** Ordered and paid in a single request. */
export interface PaidOrderFields {
  uid: number
  fid: string
  /** Yuan, after the coupon and before it. */
  money: number
  price: string
  cate: string
  mark_id: string
  chat_time: string
  chat_id?: string
  end_type: string
  type: 'wx' | 'ali' | 'ye'
  pay_type: string
  goods_id: string | 0
  service_id?: string
  coupons_id: number | string
  openid: string
  client_type: number
  placing_phone?: string
  me_content?: string
  day?: string
  pc_num?: string
}

export const order = {
  POSTORDERADDPINGJIA: post('order/Evaluate/create'),
  POSTORDERPINGJIA: post('order/Evaluate/details'),
  POSTEVALUATEISOPTION: post('order/Evaluate/isOption'),
  GETRECIEWBROADCAST: post('order/Evaluate/reviewBroadcast'),
  GETEVALUATEREVIEWS: post('order/Evaluate/reviews'),
  GETCOMMENTSCREATE: post('order/EvaluateComments/create'),
  GETREPLYCREATE: post('order/EvaluateCommentsReply/create'),
  GETMATCHITEMSIGNUP: post('order/Grab/grab'),
  GETMATCHTAKEPAGELIST: post('order/Grab/takePageList'),
  POSTORDERFINISH: post('order/Order/applyComplete'),
  /** T confirms, J refuses; with the notice's payload as it came. */
  POSTORDERFINISHOPERATION: post<{ staus: 'T' | 'J'; user_content: unknown }>('order/Order/applyCompleteUpdate'),
  POSTORDERYOURREFUND: post('order/Order/applyRefund'),
  POSTORDERCANCEL: post('order/Order/cancel'),
  POSTORDEREND: post('order/Order/complete'),
  POSTORDERCREATE: post<OrderFields | MinuteOrderFields>('order/Order/create'),
  POSTPAYMENTALL: post<PaidOrderFields>('order/Order/create'),
  POSTORDEREXITPAY: post<{ order_id: string }>('order/Order/exitPay'),
  POSTMYORDERTAB: post('order/Order/getListTab'),
  POSTCHATGETORDERDATA: post('order/Order/getMarkOrder'),
  POSTGETORDERCONFIRM: post<Units & { service_id: number | string; coupon_id: number | string }>(
    'order/Order/getOrderConfirm',
  ),
  POSTPERSONALASSEMBLE: post<{ user_id: number }>('order/Order/getPersonalAssemble'),
  POSTORDERREFUNDDETAIL: post('order/Order/getRefundDetails'),
  POSTUSERCHATISORDERV: post('order/Order/isOrder'),
  POSTPAUSEORDER: post('order/Order/pauseOrder'),
  GETORDERREOPEN: post('order/Order/reopen'),
  POSTUSERDELORDER: post('order/Orders/delete'),
  POSTORDERORDERSDETAIL: post('order/Orders/detail'),
  POSTUSERORDERDETAILS: post('order/Orders/getDetails'),
  POSTMYORDERSTAB: post('order/Orders/getListTab'),
  POSTMYORDER: post('order/Orders/getPageList'),
  POSTMYORDERS: post('order/Orders/getPageList'),
  POSTRANKLIST: post('order/RankList/getList'),
  /** 1 accepts, 2 refuses. */
  POSTORDERREFUNDOPERATIONV: post<{ end_staus: 1 | 2; order_id: string; end_opinion: string }>('order/Refund/opinion'),
  POSTLISTENERSERVICE: post('order/ServiceData/details'),
}
