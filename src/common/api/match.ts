import { post } from './endpoint'

export const match = {
  GETMATCHCANCEL: post<{ order_id: number | string; cancel_id: number }>('match/MatchOrder/cancel'),
  GETMATCHORDERCONFIRM: post<{ order_id: number | string; teacher_uid: number | string }>('match/MatchOrder/confirm'),
  GETMATCHORDERCREATE: post<{
    /** Here and in the next ones 0 is none. */
    coupon_id: number
    sex_id: number
    price_minute_id: number
    teacher_type: 0
    label_id: number
    /** Of subjects within that topic, joined by commas. */
    two_label_ids: string
    reg_time: number | string
  }>('match/MatchOrder/createV2'),
  GETMATCHORDERGETCONFIG: post('match/MatchOrder/getConfigV2'),
  GETMATCHORDERGETORDERING: post('match/MatchOrder/getOrderIngV3'),
  GETMATCHRETRYORDER: post<{ order_id: number | string }>('match/MatchOrder/retryOrderV2'),
}
