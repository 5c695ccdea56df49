import type { UserInfo } from './user/types'

/** Every key of the phone's store and the type of its value. */
export interface StorageKeys {
  // The session
  token: string
  userinfo: UserInfo | ''
  set_uid: number | ''
  client_id: string
  user_reg_time: string | number
  user_identity_id: number | ''
  /** 1 after a listener's log-in; 2 once they have seen their notice. */
  firstlogin: number
  cai_source_channel: string
  /** The click on an advertisement that led here. */
  pageclick_id: string
  qssetupSource: string
  /** A log-in that waits until its account has a phone. */
  token_temporary: string
  userinfo_temporary: UserInfo
  /** For payments through WeChat. */
  pay_openid: string
  /** Why a log-in in the browser was refused: the home tab tells it. */
  uToast: string
  /** A log-in that has left the browser's page for a provider. */
  loginJourney: { state: string; source_channel: number; click_id: string; scope: string; from?: string }
  /** The invite code of whoever brought this person here. */
  sharecode: string
  // Hold the person's name, id or papers: removed at log-out.
  hcappurl: string
  hcxcxurl: string
  appay_b_info: unknown
  appay_c_info: unknown
  /** Drafts, each key followed by the conversation's id. */
  [draft: `chatInput${string}`]: string | number

  // Whether somebody was signed in (2) when a directory loaded its list, or not (1)
  is_utterance_login: 1 | 2
  is_supervision_login: 1 | 2
  is_qtsutterance_login: 1 | 2

  /** How many requests a tab page left unanswered when it hid. */
  [requestQueue: `requestQueue_${string}`]: number

  /** The tab from which the messages were opened; a back leads there. */
  openRecommended: string

  // What has been shown since the app was started, and when that was
  popup_shown_page: number
  forderails_isShowMatchingFloat: number
  exam_isShowMatchingFloat: number
  show_checkTagQuestion: number
  show_experience: number
  show_Invitation: number
  show_qts_pup: number
  is_getOldUserReturnList: number
  experience_time: number
  Invitation_time: number
  qts_pup_time: number

  // Handed from page to page
  /** 1 when a listener has logged out: the home tab reads its advertisements again. */
  tologout_adnews: number
  /** "back" once a listener's page or chat was opened from a directory: the next refresh leaves the list alone. */
  utterance_back: 'back'
  utterance_back1: 'back'
  /** What a directory starts narrowed to: groups of its filter and the texts chosen in them. */
  utterance_url_param: Record<string, string>
  /** The channel of the incoming call that was opened last. */
  isChannelName: string
  match_order_id: number | string
  match_teacher_uid: number | string
  match_call_success: number

  /** The path of a chat that a payment in the browser came back to. */
  pay_chat_success: string
  order_sn: string
  pay_list_id: string | number
  /** The help entry through which a listener opened a chat, and whether something was written there. */
  helpPage_id: string | number
  helpPage_send: number

  // Rights on this phone: how often the reason for each was accepted (3: the system said yes), and
  // whether the last refusal can be undone in the phone's settings
  CAMERA: number
  RECORD_AUDIO: number
  READ_EXTERNAL_STORAGE: number
  CALL_PHONE: number
  permissionID: number

  // The install
  Xuid: number
  widgetInfoversion: string
  widgetInUrl: string
  clientInfo: string
  windowstatusBarHeight: number
  windowWidth: number
  windowHeight: number
  /** What coins cost, by product. */
  velqadou: Record<string, unknown>
  /** 1 once the service's advertising knows of this install. */
  meiyouapp_num: number
  /** Where the install was led from. */
  pageNtype: string
  pageNtypeUrl: string
  oppoAppVersion: string
  oppoAppAdolescents: number
}
