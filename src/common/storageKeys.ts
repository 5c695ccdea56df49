import type { PayMethod } from './api/payment'
import type { HandedOver } from './applicationSteps'
import type { CallRecord } from './callRecords'
import type { Session, UserInfo } from './user/types'

/**
 * Every key of the phone's store and the type of its value. What stands in this list belongs to the person and goes at
 * a log-out. Drafts do too, but wait for the person when their session has ended by itself.
 */
export interface StorageKeys extends PhoneKeys, QueueKeys, DraftKeys, HandedOver {
  // The session
  token: string
  userinfo: UserInfo | ''
  set_uid: number | ''
  client_id: string
  user_reg_time: string | number
  user_identity_id: number | ''
  cai_source_channel: string
  /** The click on an advertisement that led here. */
  pageclick_id: string
  qssetupSource: string
  /** Whether the mode for teenagers was on when the service was last heard. */
  isTeenager: boolean
  /** A log-in that waits until its account has a phone. */
  token_temporary: string
  userinfo_temporary: Session['user']
  /** For payments through WeChat. */
  pay_openid: string
  /** Why a log-in in the browser was refused: the home tab tells it. */
  uToast: string
  /** A log-in that has left the browser's page for a provider. */
  loginJourney: { state: string; source_channel: number; click_id: string; scope: string; from?: string }
  /** The invite code of whoever brought this person here. */
  sharecode: string
  /** Drafts of a person whose session has ended by itself. */
  draftsSetAside: { owner: number; drafts: Record<string, unknown> }

  // Hold the person's name, id or papers
  hcappurl: string
  hcxcxurl: string

  /** What packages were searched for, the last word first. */
  package_search_key: string[]
  /** The tab from which the messages were opened; a back leads there. */
  openRecommended: string

  // Handed from page to page
  /** "back" once a listener's page or chat was opened from a directory: the next refresh leaves the list alone. */
  utterance_back: 'back'
  utterance_back1: 'back'
  /** What a directory starts narrowed to: groups of its filter and the texts chosen in them. */
  utterance_url_param: Record<string, string>
  /** The call of the moment, without what lets one into its room. */
  roomInfo: Omit<CallRecord, 'token'>
  /** The channel of the incoming call that was opened last, and that of the last Qiniu call. */
  isChannelName: string
  isChannelName3: string
  match_order_id: number | string
  match_teacher_uid: number | string
  match_call_success: number
  /** 2: the call box of the matched listener places the call at once. */
  callType: 1 | 2
  /** The path of a chat that a payment leads back to, for one that is built only then. */
  pay_chat_success: string
  /** What is being paid, for pages on the way back from a provider. */
  order_sn: string
  pay_list_id: string | number
  pay_payment: PayMethod
  /** 1 a call, 2 a text. */
  order_payTWtype: 1 | 2
  pay_back_from_id: string | number
  /** Where to go after a payment: "chat", "utterance", "train", "course", "packageDetails" or a short path. */
  pay_back: string
  pay_back2: string
  /**
   * A payment that waits for WeChat's authorisation: what is sent then, the `state` that has to come back with it, and
   * the page on which the purchase began.
   */
  pay_data: Record<string, unknown>
  pay_state: string
  pay_from: string
  /** The path of the chat that it leads to. */
  pay_option: string
  /** 1 when coins are bought on their own page, 2 in place. */
  czhi_type: 1 | 2
  /** The test whose order is to be paid, as the page before shows it. */
  pay_param: { order_sn: string; id: number; name: string; price?: number | string; image?: string }
  /** The last order for coins: what may come of it, and the newest recharge that was listed before. */
  recharge_expected: { fen: number[]; last: string }
  /** The chat page whose call box has been closed: a reload does not open it again. */
  window_call_closed: number
  /** The order for which this window has gone to a provider's page. */
  window_paying: string
  /** An invoice: its orders, the kind of its title (0 a company, 1 a person), and the title picked for each; "a" is none. */
  order_id: string[]
  type: 0 | 1
  chooseid0: number | 'a'
  chooseid1: number | 'a'
  /** "create" while an application for one is open, else "a". */
  create: 'create' | 'a'
  /** The help entry through which a listener opened a chat, and whether something was written there. */
  helpPage_id: string | number
  helpPage_send: number
}

/** What belongs to the phone, whoever uses it, by the type of its value. */
const phoneKeys = {
  /** 1 after a listener's log-in; 2 once they have seen their notice. */
  firstlogin: Number,
  /** 1 when a listener has logged out: the home tab reads its advertisements again. */
  tologout_adnews: Number,

  // Whether somebody was signed in (2) when a directory loaded its list, or not (1)
  is_utterance_login: Number,
  is_supervision_login: Number,
  is_qtsutterance_login: Number,
  /** 2 once the home tab has looked for an update since the log-in, 1 while nobody is signed in. */
  is_home_login: Number,

  // What has been shown since the app was started, and when that was
  popup_shown_page: Number,
  /** When the notice about teenage mode was closed. */
  popup_closed_time: Number,
  forderails_isShowMatchingFloat: Number,
  exam_isShowMatchingFloat: Number,
  show_checkTagQuestion: Number,
  show_experience: Number,
  show_Invitation: Number,
  show_qts_pup: Number,
  is_getOldUserReturnList: Number,
  experience_time: Number,
  Invitation_time: Number,
  qts_pup_time: Number,

  // Rights on this phone: how often the reason for each was accepted (3: the system said yes), and
  // whether the last refusal can be undone in the phone's settings
  CAMERA: Number,
  RECORD_AUDIO: Number,
  READ_EXTERNAL_STORAGE: Number,
  CALL_PHONE: Number,
  permissionID: Number,

  // The install
  hasConsent: Boolean,
  Xuid: Number,
  widgetInfoversion: String,
  widgetInUrl: String,
  clientInfo: String,
  windowstatusBarHeight: Number,
  windowWidth: Number,
  windowHeight: Number,
  /** For whom something was bought at Apple, by purchase and by product. */
  appleBuyers: Object as () => Record<string, string>,
  /** What coins cost, by product. */
  velqadou: Object as () => Record<string, unknown>,
  /** 1 once the service's advertising knows of this install. */
  meiyouapp_num: Number,
  /** Where the install was led from. */
  pageNtype: String,
  pageNtypeUrl: String,
  oppoAppVersion: String,
  oppoAppAdolescents: Number,
}
type PhoneKeys = { [Key in keyof typeof phoneKeys]: ReturnType<(typeof phoneKeys)[Key]> }

/** How many requests a tab page left unanswered when it hid. */
type QueueKeys = Record<`requestQueue_${string}`, number>

/**
 * What somebody has begun and the service has not confirmed. Texts have a key each, which ends in the conversation's id
 * or the form's name.
 */
interface DraftKeys {
  [chat: `chatInput${string}`]: string | number
  [form: `formDraft_${string}`]: Record<string, unknown>
  /** An application for money of which nothing has been heard: how many there were before it, and what it was. */
  [application: `application_${string}`]: { before: number; subject: string }
  /** Payments of which nobody has seen that they are paid, by what they are for. */
  openPayments: Record<
    string,
    {
      order_sn: string
      kind?: number
      payTWtype: 1 | 2
      chat?: string
      czhi_type?: 1 | 2
      request: string
      method: PayMethod
      since: number
      /** The person has been told that it is not paid. */
      isTold?: boolean
    }
  >
}

/** Keys that last one run. Each window has its own: a new one must not end the match that goes on in this one. */
export const runKeys = [
  'popup_shown_page',
  'forderails_isShowMatchingFloat',
  'exam_isShowMatchingFloat',
  'show_checkTagQuestion',
  'show_experience',
  'show_Invitation',
  'show_qts_pup',
  'is_getOldUserReturnList',
  'experience_time',
  'Invitation_time',
  'qts_pup_time',
  'roomInfo',
  'isChannelName',
  'isChannelName3',
  'match_order_id',
  'match_teacher_uid',
  'match_call_success',
  'callType',
] as const satisfies (keyof StorageKeys)[]

export const isWindowKey = (key: string) => runKeys.some((name) => name === key) || key.startsWith('requestQueue_')
export const isPhoneKey = (key: string) => key in phoneKeys || key.startsWith('requestQueue_')
export const isDraftKey = (key: string): key is keyof DraftKeys =>
  /^(chatInput|formDraft_|application_|openPayments$)/.test(key)
/** Somebody's bank account lies in no store at all. */
export const isNeverStored = (key: string) => key === 'formDraft_settlement'
/** Somebody's papers wait for them only on a page that is still open, never in the phone's store. */
export const holdsIdentity = (key: string) =>
  /^formDraft_(application_(titles|identity)|certificates|settlement)$/.test(key)
/** Where words and papers stand in one form, the words may wait. */
export function withoutPapers(draft: unknown) {
  if (typeof draft !== 'object' || draft === null || !('education_img' in draft)) return draft
  const { education_img: _, ...words } = draft
  return words
}
