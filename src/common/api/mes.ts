import { post } from './endpoint'

interface NoticePage {
  page: number
  limit: number
}

export const mes = {
  POSTREADCONTENTS: post<{ id: number }>('mes/Message/contents'),
  POSTINTERACTLIST: post<NoticePage>('mes/Message/geInteractPageList'),
  POSTMSGPAGENOTICE: post('mes/Message/getLastMsg'),
  POSTNOTICEDETAIL: post<{ id: string }>('mes/Message/getNoticeDetail'),
  POSTSYSTEMLIST: post<NoticePage>('mes/Message/getSystemV2PageList'),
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
  POSTORDERNOTICELIST: post<NoticePage>('mes/message/getOrderPageList'),
}
