import type { Units } from './coupon'
import { post } from './endpoint'
import type { PageFields, Since } from './fields'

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
  end_type: string
  type: 'wx' | 'ali' | 'ye'
  pay_type: string
  goods_id: 0
  coupons_id: number | string
  openid: string
  client_type: number
}

/** An order, with its buyer and its listener. */
interface ServedOrder {
  order_id: string
  uid?: number | string
  fid?: number | string
}

interface RefundFields extends ServedOrder {
  cate: string
  contact: string
  money?: string
  content: string
  radio: ''
  /** 1 to the buyer's coins, 2 to where the money came from. */
  staus: 1 | 2
}

interface EvaluationFields extends ServedOrder {
  /** "1" not content, "2" so so, "3" content. */
  cacsi: string
  label: string
  content: string
  fen1: number
  fen2: number
  fen3: number
  /** "2" without a name. */
  type: '0' | '2'
  flag: string
}

interface ListFields {
  uid?: number
  page: number
  limit: number
}

export const order = {
  listBroadcast: post<Since>('order/Order/orderBroadcast'),
  POSTORDERADDPINGJIA: post<EvaluationFields>('order/Evaluate/create'),
  POSTORDERPINGJIA: post<{ uid: string; page: number; limit: number; type: string }>('order/Evaluate/details'),
  POSTEVALUATEISOPTION: post<{ id: number; is_option: number }>('order/Evaluate/isOption'),
  GETRECIEWBROADCAST: post('order/Evaluate/reviewBroadcast'),
  GETEVALUATEREVIEWS: post<{ limit: number; page: number }>('order/Evaluate/reviews'),
  GETCOMMENTSCREATE: post<{ evaluate_id: number; type: number; content: string }>('order/EvaluateComments/create'),
  GETREPLYCREATE: post('order/EvaluateCommentsReply/create'),
  GETMATCHITEMSIGNUP: post<{ order_id?: string | number }>('order/Grab/grab'),
  GETMATCHTAKEPAGELIST: post<PageFields & { take_tab: number }>('order/Grab/takePageList'),
  POSTORDERFINISH: post<ServedOrder>('order/Order/applyComplete'),
  /** T confirms, J refuses; with the notice's payload as it came. */
  POSTORDERFINISHOPERATION: post<{ staus: 'T' | 'J'; user_content: unknown }>('order/Order/applyCompleteUpdate'),
  POSTORDERYOURREFUND: post<RefundFields>('order/Order/applyRefund'),
  POSTORDERCANCEL: post<{ order_id: string; is_user_cancel?: 0 | 1 }>('order/Order/cancel'),
  POSTORDEREND: post<ServedOrder & { mark_id?: number | string }>('order/Order/complete'),
  POSTORDERCREATE: post<OrderFields | MinuteOrderFields>('order/Order/create'),
  POSTPAYMENTALL: post<PaidOrderFields>('order/Order/create'),
  POSTORDEREXITPAY: post<{ order_id: string }>('order/Order/exitPay'),
  POSTMYORDERTAB: post('order/Order/getListTab'),
  POSTCHATGETORDERDATA: post<{ mark_id: string }>('order/Order/getMarkOrder'),
  POSTGETORDERCONFIRM: post<Units & { service_id: number | string; coupon_id: number | string }>(
    'order/Order/getOrderConfirm',
  ),
  POSTPERSONALASSEMBLE: post<{ user_id: number }>('order/Order/getPersonalAssemble'),
  POSTORDERREFUNDDETAIL: post<Partial<ServedOrder>>('order/Order/getRefundDetails'),
  POSTUSERCHATISORDERV: post<{ service_id: string | number; mark_id?: string | number; pages?: string }>(
    'order/Order/isOrder',
  ),
  POSTPAUSEORDER: post<{ op: number; mark_id: string }>('order/Order/pauseOrder'),
  GETORDERREOPEN: post<{ order_id: string; reopen_minute: string }>('order/Order/reopen'),
  POSTUSERDELORDER: post<{ order_id: string; uid?: number }>('order/Orders/delete'),
  POSTORDERORDERSDETAIL: post<{ order_id: string }>('order/Orders/detail'),
  /** `type` is the kind of order, for all but a listener's service. */
  POSTUSERORDERDETAILS: post<{
    order_id?: string
    type?: number | string
    source?: string
    reopen_minute?: string
    phone?: string
  }>('order/Orders/getDetails'),
  POSTMYORDERSTAB: post('order/Orders/getListTab'),
  POSTMYORDER: post<ListFields & { keyword: string }>('order/Orders/getPageList'),
  POSTMYORDERS: post<ListFields & { tab: number | ''; start_time: ''; end_time: ''; phone?: string }>(
    'order/Orders/getPageList',
  ),
  POSTRANKLIST: post<{ type: string }>('order/RankList/getList'),
  /** 1 accepts, 2 refuses. */
  POSTORDERREFUNDOPERATIONV: post<{ end_staus: 1 | 2; order_id: string; end_opinion: string }>('order/Refund/opinion'),
  POSTLISTENERSERVICE: post('order/ServiceData/details'),
}
