import { post } from './endpoint'

export const mes = {
  POSTREADCONTENTS: post('mes/Message/contents'),
  POSTINTERACTLIST: post('mes/Message/geInteractPageList'),
  POSTMSGPAGENOTICE: post('mes/Message/getLastMsg'),
  POSTNOTICEDETAIL: post('mes/Message/getNoticeDetail'),
  POSTSYSTEMLIST: post('mes/Message/getSystemV2PageList'),
  POSTCMESSAGESEARCH: post<{ searchKey: string }>('mes/Message/searchV2'),
  readMessages: post<{ type: 1 | 2 }>('mes/Message/upMessage'),
  POSTORDERNOTICELIST: post('mes/message/getOrderPageList'),
}
