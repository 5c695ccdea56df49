import { post } from './endpoint'

interface ChatSave {
  tid: number
  fid: number
  mark_id: string
  /** The text, the path of a file, or a card as URI-encoded JSON. */
  conten: string
  /** 1 text, 2 picture, 3 voice note, 4 order card, 12 quoted text. */
  type: number
  /** 3 Android, 4 iOS. */
  message_type: number
  quote_id?: number | ''
  is_violation?: number | string
  /** Milliseconds. */
  voice_time?: number
  is_visitor_page?: 0 | 1
  is_help_page?: 0 | 1
  is_home_page?: 0 | 1
  source?: string
}

interface ChatCheck {
  /** The person's own id, then the partner's. */
  tid?: number
  fid: number | string
  /** Where the two met, as the service counts it. */
  channel?: number | ''
}

export const im = {
  POSTCHATSAVEV: post<ChatSave>('im/Chat/create'),
  POSTISQZKU: post('im/Chat/getCustomer'),
  POSTCHATORDERINFO: post('im/Chat/getOrderInfo'),
  POSTCHATGETLISTS: post('im/Chat/getPageListV2'),
  POSTNOTEINFOV: post('im/Chat/noteList'),
  POSTJDPERSONALS: post('im/Chat/receiveOrder'),
  POSTREMINDNEWUSER: post('im/Chat/remindNewUser'),
  POSTWITHDRAW: post('im/Chat/withdraw'),
  POSTCHATIMMARKDEL: post('im/chat/clear'),
  POSTFASTREPADD: post('im/ImFastrep/create'),
  POSTFASTREPDEL: post('im/ImFastrep/delete'),
  POSTFASTREPLIST: post('im/ImFastrep/index'),
  POSTCHATSTICK: post('im/ImFastrep/setupTop'),
  POSTFASTREPEDIT: post('im/ImFastrep/update'),
  POSTGUIDELANGUAGEADD: post('im/ImGuidelanguage/create'),
  POSTGUIDELANGUAGEDEL: post('im/ImGuidelanguage/delete'),
  POSTGUIDELANGUAGELIST: post('im/ImGuidelanguage/index'),
  POSTGETMARKDATA: post('im/Mark/getMarkData'),
  POSTCHATUSERINFOV: post('im/Mark/getV2FriendData'),
  POSTGIVECHATNUMBER: post('im/Mark/giveChatNumber'),
  POSTCHATINDEXV: post('im/Mark/init'),
  pinConversation: post<{ mark_id: number; type: 2 | 3; topping_op: 0 | 1 }>('im/Mark/topping'),
  deleteConversation: post<{ mark_id: number | string; type?: 1 }>('im/Mark/V2_delete'),
  GETCHATMARKVERIFY: post<ChatCheck>('im/Mark/verify'),
  POSTRECOMMENDEDLIST: post<{ uid?: number; page: number }>('im/MarkUser/getPageList'),
  POSTIMMARKUSERUPDATEREAD: post('im/MarkUser/updateRead'),
  GETFREEREMINDER: post('im/Notice/freeReminder'),
  GETREMINDERONLINE: post('im/Notice/reminderOnline'),
}
