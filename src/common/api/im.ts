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
  /** Of a picture, as the reply to its upload says it. */
  is_violation?: unknown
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
  POSTISQZKU: post<{ fid?: number; uid?: number }>('im/Chat/getCustomer'),
  POSTCHATORDERINFO: post<{ fid: number; mark_id: string }>('im/Chat/getOrderInfo'),
  POSTCHATGETLISTS: post<{ mark_id: string; page: number; limit: number; is_read?: number; is_history?: number }>(
    'im/Chat/getPageListV2',
  ),
  POSTNOTEINFOV: post<{ fid: string | number; mark_id: string | number }>('im/Chat/noteList'),
  POSTJDPERSONALS: post<{ fid: number; tid?: number; massText: string }>('im/Chat/receiveOrder'),
  POSTREMINDNEWUSER: post<{ mark_id: string; fid: number }>('im/Chat/remindNewUser'),
  POSTWITHDRAW: post<{ id: string | number }>('im/Chat/withdraw'),
  POSTCHATIMMARKDEL: post<{ mark_id: string }>('im/chat/clear'),
  POSTFASTREPADD: post<{ content: string }>('im/ImFastrep/create'),
  POSTFASTREPDEL: post<{ id: number; content: string }>('im/ImFastrep/delete'),
  POSTFASTREPLIST: post('im/ImFastrep/index'),
  POSTCHATSTICK: post<{ id: number }>('im/ImFastrep/setupTop'),
  POSTFASTREPEDIT: post<{ content: string; id: string | number }>('im/ImFastrep/update'),
  POSTGUIDELANGUAGEADD: post<{ content: string }>('im/ImGuidelanguage/create'),
  POSTGUIDELANGUAGEDEL: post<{ id: number }>('im/ImGuidelanguage/delete'),
  POSTGUIDELANGUAGELIST: post<{ uid?: number }>('im/ImGuidelanguage/index'),
  POSTGETMARKDATA: post<{ fid: number; mark_id: string }>('im/Mark/getMarkData'),
  POSTCHATUSERINFOV: post<{ mark_id: string | number }>('im/Mark/getV2FriendData'),
  POSTGIVECHATNUMBER: post<{ mark_id: string }>('im/Mark/giveChatNumber'),
  POSTCHATINDEXV: post<{ mark: string; mark_id: string; is_visitor: number; tid: number; fid: number }>('im/Mark/init'),
  pinConversation: post<{ mark_id: number; type: 2 | 3; topping_op: 0 | 1 }>('im/Mark/topping'),
  deleteConversation: post<{ mark_id: number | string; type?: 1 }>('im/Mark/V2_delete'),
  GETCHATMARKVERIFY: post<ChatCheck>('im/Mark/verify'),
  POSTRECOMMENDEDLIST: post<{ uid?: number; page: number }>('im/MarkUser/getPageList'),
  POSTIMMARKUSERUPDATEREAD: post<{ mark_id: string }>('im/MarkUser/updateRead'),
  GETFREEREMINDER: post<{ mark_id: string }>('im/Notice/freeReminder'),
  GETREMINDERONLINE: post<{ mark_id: string }>('im/Notice/reminderOnline'),
}
