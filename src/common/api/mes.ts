import { post } from './endpoint'
import type { PageFields } from './fields'

export const mes = {
  POSTREADCONTENTS: post<{ id: number }>('mes/Message/contents'),
  POSTINTERACTLIST: post<PageFields>('mes/Message/geInteractPageList'),
  POSTMSGPAGENOTICE: post('mes/Message/getLastMsg'),
  POSTNOTICEDETAIL: post<{ id: string }>('mes/Message/getNoticeDetail'),
  POSTSYSTEMLIST: post<PageFields>('mes/Message/getSystemV2PageList'),
  /** The people who have looked at one's profile. Only listeners can filter them; empty filters let all through. */
  readVisitors: post<{
    uid?: number
    page: number
    limit: number
    reply_status?: 1 | ''
    order_status?: 1 | 2 | ''
  }>('mes/Message/getVisitors'),
  POSTCMESSAGESEARCH: post<{ searchKey: string }>('mes/Message/searchV2'),
  readMessages: post<{ type: 1 | 2 }>('mes/Message/upMessage'),
  POSTORDERNOTICELIST: post<PageFields>('mes/message/getOrderPageList'),
}
