import type { ChatFrame, Frame } from './store/frames'

type Nothing = Record<string, never>

/** Raised by frames of the web socket. `store/audience.ts` tells which pages hear them. */
export interface FrameEvents {
  UserChat: ChatFrame
  sockMessageCount: Frame<'message' | 'pull_new' | 'teacher_message'>
  /** `refresh` keeps the reader's place; a confirmed notice does not. */
  pagesPushNewUser: { type?: 'refresh' }

  pay: Frame<'pay'>
  payService_pay: Frame<'pay'>

  qnrtc_call_cancel: Frame<'rtc_call_cancel'>
  tx_call_cancel: Frame<'rtc_call_cancel'>
  qnrtc_last_minute: Frame<'rtc_last_minute'>
  tx_last_minute: Frame<'rtc_last_minute'>
  yunxin_call_cancel: Frame<'yunxin_call_cancel'>
  yunxin_last_minute: Frame<'yunxin_last_minute'>

  match_push: Frame<'match_push'>
  match_cancel: Frame<'match_cancel'>
  match_sign_up: Frame<'match_sign_up'>
  match_take: Frame<'match_take'>
  become_check: Frame<'check'>
}

/** App events and what they carry. */
export interface AppEvents extends FrameEvents {
  /** The session has ended on this phone. */
  tuichuToken: Nothing
  /** Somebody is signed in, by another window of this browser or by a log-in page that they have left. */
  joinedSession: Nothing
  /** The app is back from the background while a chat, or any other page, is on top. */
  module_utterance_chat_refresh: Nothing
  module_utterance_chat_recommended: Nothing
  oppoAppAdolescent: Nothing
  connectStatusChange: boolean

  /** Something bought for a chat has been paid: the conversation's path, with "/1/" and the kind of order behind it. */
  initChatPay: string
  initChatPay2: string
  /** This order has been paid: lists read it anew. */
  initOrderPay: string
  /** Something was done about an order: every list that shows it follows. */
  orderChanged: {
    order_id: string
    /** `refused`: the service said no, so it may stand differently than it is shown. */
    change:
      | 'closed'
      | 'deleted'
      | 'completionAsked'
      | 'completed'
      | 'evaluated'
      | 'refundAsked'
      | 'restored'
      | 'refused'
    /** How the order's card reads now, for changes whose result only the service knows. */
    news?: { status_code?: number; status_text: string; bottom_left_tip: string; validity_day_text: string }
  }
  /** A promotion that a listener has bought may have changed its state. */
  ExplainRuleServices: Nothing
  /** A title for invoices has been added, changed or deleted. */
  invoiceaddBack: Nothing
  /** An invoice has been applied for. */
  invoicecreateBack: Nothing
  /** The listener has paid to see who asks for help: that list is read again. */
  inithelpPay: Nothing
  /** One of the tree hole's posts is new, has been liked or answered, or is gone for this person. */
  helpPostChanged: { help_id: number; change: 'added' | 'changed' | 'counted' | 'removed' }
  /** The person wants to see all who ask for help: that list begins at its top. */
  refreshhelp: Nothing
  /** The wanted call has been paid for already: the chat offers it. */
  checkOrder_order_type: { service_id: number | string; mark_id: number | string; pages: string }
  /** A chat's content has changed through another page. */
  initChat: { msg?: string }
  /** A listener has given the partner a coupon. */
  initChatyhq: Nothing

  /** Messages that have been chosen to prove a report, oldest first. */
  reporChat: { mid: number | '' }[]
  /** The author has withdrawn the report with this number. */
  confirmRevoke: number | string

  /** This conversation has been seen, and the service knows. */
  conversationRead: { mark_id: string | number }
}
