import type { UserInfo } from '@/common/user/types'
import { open, post } from './endpoint'

/** The coins, as `money`. */
export interface Wallet {
  money?: number | string
}

/** What lets a person in. `openid` serves payments inside WeChat. */
export interface LoginReply {
  token: string
  user: UserInfo
  openid?: string
}

type Login = Partial<LoginReply>

/** See `describeClient`. */
interface Client {
  client_type: number
  source_channel: number
  package_name: string
  imei: string
  oaid: string
}

/** Whoever comes back from a provider in a browser. */
interface Returned {
  code: string
  invite_code: string
  source_channel: number
  click_id: string
}

interface UnreadCounts {
  message_sun?: number | string
  z_message_count?: number | string
  z_chat_count?: number | string
}

/** An area of expertise. One without options only has its place in the menu. */
export interface Field {
  id: number
  name: string
  /** All options are shown. */
  is_select: boolean
  children?: FieldOption[]
}

export interface FieldOption {
  /** 0 stands for the whole field. */
  id: number
  name: string
  is_select: boolean
}

export const user = {
  POSTCANCELLATION: post('user/AddDelete/cancel'),
  GETUSERDELETEREASON: post('user/AddDelete/reason'),
  POSTBILLV: post('user/Bill/getBillV2'),
  POSTBILL: post('user/Bill/getGoldPageList'),
  POSTWALLETGETBILL: post('user/Bill/getGoldPageList'),
  POSTWALLET: post<object, Wallet>('user/Bill/purse'),
  POSTHANDLEBLACKLIST: post('user/Blacklist/create'),
  POSTADDBLACKLIST: post('user/Blacklist/delete'),
  POSTBLACKLIST: post('user/Blacklist/getList'),
  POSTCOLLECTION: post('user/Collection/getCollection'),
  POSTMYCOLLECTION: post('user/Goodcollection/getCollection'),
  POSTCOUNT: post<object, UnreadCounts>('user/ImRead/getCount'),
  POSTINVOICEORDERPRICE: post('user/Invoice/calcOrderPrice'),
  POSTINVOICECREATE: post('user/Invoice/create'),
  POSTINVOICEORDERLIST: post('user/Invoice/getOrderList'),
  POSTINVOICELIST: post('user/Invoice/getPageList'),
  POSTINVOICEADD: post('user/InvoiceHead/create'),
  POSTINVOICEDEFAULT: post('user/InvoiceHead/default'),
  POSTINVOICEDELETE: post('user/InvoiceHead/delete'),
  POSTINVOICEHEAD: post('user/InvoiceHead/getPageList'),
  POSTINVOICEGETREAD: post('user/InvoiceHead/read'),
  POSTINVOICEUPDATE: post('user/InvoiceHead/update'),
  POSTUSERMSGLIST: post('user/Msg/getList'),
  POSTHANDLECUSTOMER: post('user/PotentialCustomers/create'),
  POSTCUSTOMER: post('user/PotentialCustomers/getPageList'),
  POSTREPORTCREATE: post('user/Report/create'),
  POSTREPORTCONFIG: post('user/Report/getConfig'),
  POSTREPORTGETPADETAILS: post('user/Report/getDetails'),
  POSTREPORTGETMYREPORT: post('user/Report/getMyReport'),
  POSTREPORTGETPAGELIST: post('user/Report/getPageList'),
  POSTREPORTUSERDATA: post('user/Report/getReportedUserData'),
  POSTREPORTUPDATE: post('user/Report/update'),
  POSTREPORTGETPAWITHDRAW: post('user/Report/withdraw'),
  POSTGETFEEDBACK: post('user/Suggest/create'),
  POSTUSERTAGGETCATELIST: post<object, Field[]>('user/Tag/getCateList'),
  POSTUSERTAGGETTAGCATELIST: post('user/Tag/getTagCateList'),
  POSTUSERTEENCREATE: post('user/Teen/create'),
  POSTUSERTEENGETSTATUS: post('user/Teen/getStatus'),
  POSTUSERTEENCHECK: post('user/Teen/setStatus'),
  POSTCHECKNICKNAME: post('user/User/checkNickname'),
  POSTHOTLISTENER: open('user/User/getHotListener'),
  POSTHELPLIST: post('user/User/getIndexUserList'),
  POSTINVITECODE: post('user/User/getInviteCode'),
  POSTOPERATINGS: post('user/User/getOperatings'),
  POSTOTHERINFO: post('user/User/getOtherInformation'),
  GETPERSON: post('user/User/getPersonInfo'),
  POSTQSZPERSON: post('user/User/getPersonInfo'),
  POSTRECOMMENDED: post('user/User/getRecommended'),
  POSTSETUCONTENT: post('user/User/getSetupContent'),
  POSTSHARECODE: open('user/User/getShareCode'),
  GETUTTERANCEAPIGETID: post('user/User/getSortTeacherList'),
  POSTEXAMWXS: post('user/User/getSubscribe'),
  GETUTTERANCEAPIPOSTLIST: post('user/User/getTeacherList'),
  GETPERSONAL: open<{ uid?: number }>('user/User/getTeacherPersonal'),
  POSTPERSONALDETAIL: post('user/User/getTeacherPersonalV3'),
  POSTHELPPAGELIST: post('user/User/getUserPageListByVipV3'),
  POSTSETUCONTENTV: post('user/User/getV2SetupContent'),
  GETINDEXLIST: post('user/User/getV3IndexTeacherList'),
  POSTSHOPTEACHERLIST: post('user/User/getV3IndexTeacherList'),
  POSTCHATUSERINFO: post<{ user_id?: number }, { user?: UserInfo }>('user/User/getV3UserInfo'),
  POSTMYINDEX: post('user/User/getV3UserInfo'),
  POSTISCUSTOMER: post('user/User/isCustomer'),
  POSTLOGOUT: post('user/User/logout'),
  POSTPCLOGIN: open<Client & { phone: string; password: string }, Login>('user/User/passwordLogin'),
  POSTLOGINPHONE: open<Client & { phone: string; code: string; invite_code: string }, Login>('user/User/phoneLogin'),
  POSTRECOMMENDEDINFO: post('user/User/recommended'),
  POSTRETRIEVEPWD: open<{ phone: string; code: string; password: string; confirm_password: string }>(
    'user/User/recoverPassword',
  ),
  POSTUPDATEAREA: post('user/User/setArea'),
  POSTBIRTHDAY: post('user/User/setBirthday'),
  POSTCITY: post('user/User/setCity'),
  POSTFAMILYSITUATION: post('user/User/setFamilySituation'),
  POSTPOSITION: post('user/User/setPosition'),
  POSTPROFESSIONAL: post('user/User/setProfessional'),
  POSTSEX: post('user/User/setSex'),
  POSTHANDLEORDERSTATUSS: post('user/User/setupOnlineStatus'),
  POSTUPCUSTOMER: post('user/User/upCustomer'),
  POSTUSERBINDUPDATE: post<{ sms_code: string; phone?: string; set_password?: string }>('user/User/update'),
  POSTCLOSERECOMMENDED: post('user/User/updateRecommended'),
  POSTAPPAYLISTENER: post('user/UserApplys/create'),
  POSTAPPAYLISTENERV: post('user/UserApplys/createTeacherApplys'),
  POSTAPPAYSDETAIL: post('user/UserApplys/detailV3'),
  POSTAPPAYSTATUSV: post('user/UserApplys/getApplyStatusV2'),
  POSTAPPAYSTATUS: post('user/UserApplys/getStatus'),
  POSTGETTAGCATELIST: post('user/UserApplys/teacherApplysTag'),
  POSTAPPAYLIUPDATE: post('user/UserApplys/updateV3'),
  POSTAPPLEIDLOGIN: open<object, Login>('user/UserAuth/appleIdLogin'),
  POSTAPPJSSDK: open('user/UserAuth/getAppJSSDK'),
  POSTWECHACODE: post<{ url: string; scope: string; state: string }, { url?: string }>('user/UserAuth/getCode'),
  POSTJSSDK: open('user/UserAuth/getJSSDK'),
  POSTQQCODER: post<{ param: string }, { url?: string }>('user/UserAuth/getQQCode'),
  POSTQQAUTH: post<Returned & { client_type: number }, Login>('user/UserAuth/qqAuth'),
  POSTQQAUTHAPP: open<Client & { access_token: string; openid: string; invite_code: string }, Login>(
    'user/UserAuth/qqAuthApp',
  ),
  POSTAUTHXCXLOGIN: post('user/UserAuth/silentWechatMini'),
  POSTWECHAWXAPP: open<Client & { code: string; invite_code: string }, Login>('user/UserAuth/wechatAppV2'),
  POSTAUTHCHATMINI: open('user/UserAuth/wechatMini'),
  POSTWECHAOFFICIAL: post<Returned & { scope: string }, Login>('user/UserAuth/wechatOfficial'),
  POSTWECGATOFFOPENID: post('user/UserAuth/wechatOfficialOpenid'),
  POSTWECHATSCAN: post<Returned, Login>('user/UserAuth/wechatScan'),
  POSTFOLLOWLISTENERLIST: post('user/UserFollow/create'),
  POSTLISTENERLIST: post('user/UserFollow/create'),
  POSTFANS: post('user/UserFollow/getFans'),
  POSTFOCUS: post('user/UserFollow/getFocus'),
  POSTISFOLLOWL: post('user/UserFollow/getHomeFollow'),
  POSTADDINFORMATION: post('user/UserInformation/addInformation'),
  POSTINTRODUCTION: post('user/UserInformation/addInformation'),
  POSTINFORMATION: post('user/UserInformation/getUserInfoV3'),
  POSTADDTOPIC: post('user/UserLabel/addTopic'),
  POSTDELETELABEL: post('user/UserLabel/delete'),
  POSTGETMYLABEL: post('user/UserLabel/getMyLabel'),
  POSTPOSTHTLABEL: post('user/UserLabel/read'),
  POSTDECLARATION: post('user/UserLabel/updateDeclaration'),
  POSTREGISTEREDSOURCE: post('user/UserLog/create'),
  POSTNOTESAVE: post('user/UserNote/create'),
  POSTUSERRECHARGE: post('user/UserRecharge/apple'),
  GETUSERRECHARGECREATE: post('user/UserRecharge/create'),
  POSTSYSTEMV: post('user/UserRecharge/getConfig'),
  GETUSERRECHARGEGETDETAILS: post('user/UserRecharge/getDetails'),
  POSTUSERREST: post('user/UserRest/getRest'),
  POSTUSERUPDATEREST: post('user/UserRest/update'),
  GETUSERSETUPCALLONLINE: post('user/UserSetup/callOnline'),
  POSTINSERTSETUP: post('user/UserSetup/insertUserSetup'),
  POSTSETUP: post('user/UserSetup/setupV2'),
  POSTUSERADDTAGQUESTION: post('user/UserTag/addTagQuestionV2'),
  POSTUSERTAGEDITTAGQUESTION: post('user/UserTag/editTagQuestion'),
  POSTUSERTAGUPDATEAGQUESTION: post('user/UserTag/setUpdateTagQuestion'),
  POSTUSERSKIPTAGQUESTION: post('user/UserTag/skipTagQuestion'),
  POSTVISITORS: post('user/UserVisitors/getVisitors'),
}
