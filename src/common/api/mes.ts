import { post } from './endpoint'
import type { PageFields } from './fields'

export const mes = {
  POSTREADCONTENTS: post<{ id: number }>('mes/Message/contents'),
  POSTINTERACTLIST: post<PageFields>('mes/Message/geInteractPageList'),
  POSTMSGPAGENOTICE: post('mes/Message/getLastMsg'),
  POSTNOTICEDETAIL: post<{ id: string }>('mes/Message/getNoticeDetail'),
  POSTSYSTEMLIST: post<PageFields>('mes/Message/getSystemV2PageList'),
  /** Who has looked at one's profile. The two filters are a listener's; empty they let everybody through. */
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
