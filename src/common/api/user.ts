import { open, post } from './endpoint'
import type { BillPage, PageFields, Picture, Since } from './fields'
import type { PayMethod } from './payment'

/** See `describeClient`. */
interface Client {
  client_type: number
  source_channel: number
  package_name: string
  imei: string
  oaid: string
}

/** What a browser brings back from a provider's log-in page. */
interface Returned {
  code: string
  invite_code: string
  source_channel: number
  click_id: string
}

/** Coins, paid for like an order. */
export interface RechargeFields {
  uid: number
  /** Yuan, and the coins for them. */
  recharge_price: number | string
  price: number | string
  cate: 'C'
  type: PayMethod
  pay_type: PayMethod
  /** Of a proposed amount. */
  bundle_id: string
}

/** An application to become a listener, with all that the steps have gathered. */
interface Application {
  list: object[]
  tags: object[]
  skill_title?: object[]
  label_sq: object[]
  label_gx: object[]
}

/** What somebody needs help with, in their words and by the service's tags. */
interface Problems {
  question: string
  tag: object[]
}

/** The people around somebody: the person's own without a `uid`. */
interface PeoplePage extends PageFields {
  uid?: string | number
}

/** What a directory of listeners is narrowed to. */
export interface DirectoryFields {
  reg_time?: string | number
  page: number
  label: string
  title: string
  price: string
  index: number
  sex: string
  age: string
  familyl: string
  other: string
  /** Ids of fields, joined by commas. 1 comes from the quick way to a topic. */
  tag: string | number
  service_type: number
  confide?: string
  identity?: number
}

/** The same listeners, in an order of the sort menu. */
export interface SortedDirectoryFields {
  reg_time?: string | number
  page: number
  id: number
  tag?: string | number
}

/** Whom an invoice names. Kinds are 0 a company, 1 a person. */
interface InvoiceTitle {
  name: string
  taxpayer: string
  address: string
  contact: string
  deposit_bank: string
  account: string
  /** 1 for the default of its kind. */
  status: number | ''
}

/** What somebody tells of a person whom they report. */
interface ReportFields {
  is_anonymous?: number
  reported_uid: string
  scene_id: string
  content_id: string
  issue_type_id: number
  description: string
  contact_type: number
  contact: string
  chat_ids: string
  images: string
  order_id: string
}

export const user = {
  POSTCANCELLATION: post<{ id: number; cancel_reason: string }>('user/AddDelete/cancel'),
  GETUSERDELETEREASON: post('user/AddDelete/reason'),
  POSTBILLV: post<BillPage>('user/Bill/getBillV2'),
  POSTBILL: post<{ limit: number; page: number; type: string; cate: string; uid?: number }>(
    'user/Bill/getGoldPageList',
  ),
  POSTWALLETGETBILL: post<{ type: 1; cate: 1; identity: number; uid: number; limit: number; page: number }>(
    'user/Bill/getGoldPageList',
  ),
  POSTWALLET: post<{ uid?: number }>('user/Bill/purse'),
  POSTHANDLEBLACKLIST: post<{ blacklist_id: number | string; status: number; is_anonymous?: number }>(
    'user/Blacklist/create',
  ),
  POSTADDBLACKLIST: post<{ id: number }>('user/Blacklist/delete'),
  POSTBLACKLIST: post('user/Blacklist/getList'),
  POSTCOLLECTION: post<PageFields>('user/Collection/getCollection'),
  POSTMYCOLLECTION: post<PageFields>('user/Goodcollection/getCollection'),
  POSTCOUNT: post('user/ImRead/getCount'),
  POSTINVOICEORDERPRICE: post<{ order_id: string[] }>('user/Invoice/calcOrderPrice'),
  POSTINVOICECREATE: post<InvoiceTitle & { type: number; remarks: string; email: string; order_id: string[] }>(
    'user/Invoice/create',
  ),
  POSTINVOICEORDERLIST: post<PageFields>('user/Invoice/getOrderList'),
  /** `status` 0 has been issued, 1 applied for. */
  POSTINVOICELIST: post<PageFields & { status: number }>('user/Invoice/getPageList'),
  POSTINVOICEADD: post<InvoiceTitle & { type: string }>('user/InvoiceHead/create'),
  POSTINVOICEDEFAULT: post<{ type: number }>('user/InvoiceHead/default'),
  POSTINVOICEDELETE: post<{ id: number }>('user/InvoiceHead/delete'),
  POSTINVOICEHEAD: post<PageFields & { type: number }>('user/InvoiceHead/getPageList'),
  POSTINVOICEGETREAD: post<{ id: number }>('user/InvoiceHead/read'),
  POSTINVOICEUPDATE: post<InvoiceTitle & { type: number; id: number }>('user/InvoiceHead/update'),
  POSTUSERMSGLIST: post('user/Msg/getList'),
  POSTHANDLECUSTOMER: post<{ id: number; status: number }>('user/PotentialCustomers/create'),
  POSTCUSTOMER: post<PeoplePage>('user/PotentialCustomers/getPageList'),
  POSTREPORTCREATE: post<ReportFields>('user/Report/create'),
  POSTREPORTCONFIG: post('user/Report/getConfig'),
  POSTREPORTGETPADETAILS: post<{ order_id: string }>('user/Report/getDetails'),
  POSTREPORTGETMYREPORT: post('user/Report/getMyReport'),
  POSTREPORTGETPAGELIST: post<PageFields & { review_status: number }>('user/Report/getPageList'),
  POSTREPORTUSERDATA: post<{ reported_uid: string }>('user/Report/getReportedUserData'),
  POSTREPORTUPDATE: post<ReportFields>('user/Report/update'),
  POSTREPORTGETPAWITHDRAW: post<{ order_id: string }>('user/Report/withdraw'),
  POSTGETFEEDBACK: post<{ pic: string; type: string; message: string; object: string; phone: string }>(
    'user/Suggest/create',
  ),
  POSTUSERTAGGETCATELIST: post('user/Tag/getCateList'),
  POSTUSERTAGGETTAGCATELIST: post('user/Tag/getTagCateList'),
  POSTUSERTEENCREATE: post<{ password: string }>('user/Teen/create'),
  POSTUSERTEENGETSTATUS: post('user/Teen/getStatus'),
  POSTUSERTEENCHECK: post<{ password: string; status: number }>('user/Teen/setStatus'),
  POSTCHECKNICKNAME: post<{ nickname: string }>('user/User/checkNickname'),
  POSTHOTLISTENER: open<Since>('user/User/getHotListener'),
  POSTHELPLIST: post<PageFields>('user/User/getIndexUserList'),
  POSTINVITECODE: post<{ mini_path: string }>('user/User/getInviteCode'),
  /** 1 today, 2 this month. */
  POSTOPERATINGS: post<{ type: 1 | 2; from_id?: number }>('user/User/getOperatings'),
  POSTOTHERINFO: post('user/User/getOtherInformation'),
  GETPERSON: post('user/User/getPersonInfo'),
  POSTQSZPERSON: post<{ id: number }>('user/User/getPersonInfo'),
  POSTRECOMMENDED: post('user/User/getRecommended'),
  POSTSETUCONTENT: post('user/User/getSetupContent'),
  POSTSHARECODE: open<{ uid: number }>('user/User/getShareCode'),
  GETUTTERANCEAPIGETID: post('user/User/getSortTeacherList'),
  POSTEXAMWXS: post<{ id?: string | number }>('user/User/getSubscribe'),
  GETUTTERANCEAPIPOSTLIST: post('user/User/getTeacherList'),
  GETPERSONAL: open<{ uid?: number }>('user/User/getTeacherPersonal'),
  POSTPERSONALDETAIL: post<{ uid: number }>('user/User/getTeacherPersonalV3'),
  listHelpCategories: post('user/Tag/getList'),
  POSTHELPPAGELIST: post<{ vip_tab: number; tag_id: number; page: number; limit: number }>(
    'user/User/getUserPageListByVipV3',
  ),
  POSTSETUCONTENTV: post('user/User/getV2SetupContent'),
  GETINDEXLIST: post<Since>('user/User/getV3IndexTeacherList'),
  POSTSHOPTEACHERLIST: post<Since & { shop_id: string; page: number; limit: number }>(
    'user/User/getV3IndexTeacherList',
  ),
  POSTCHATUSERINFO: post<{ user_id?: number }>('user/User/getV3UserInfo'),
  POSTMYINDEX: post<{ identity?: number }>('user/User/getV3UserInfo'),
  listConsultants: post<Since>('user/User/getIndexConsultantListV3'),
  listTeachers: post<DirectoryFields>('user/User/getV3TeacherList'),
  listCheapTeachers: post<DirectoryFields>('user/User/getV4TeacherList'),
  listCheapTeachersSorted: post<SortedDirectoryFields>('user/User/getV4SortTeacherList'),
  listTeachersSorted: post<SortedDirectoryFields>('user/User/getV3SortTeacherList'),
  POSTISCUSTOMER: post('user/User/isCustomer'),
  POSTLOGOUT: post('user/User/logout'),
  POSTPCLOGIN: open<Client & { phone: string; password: string }>('user/User/passwordLogin'),
  POSTLOGINPHONE: open<Client & { phone: string; code: string; invite_code: string }>('user/User/phoneLogin'),
  POSTRECOMMENDEDINFO: post('user/User/recommended'),
  POSTRETRIEVEPWD: open<{ phone: string; code: string; password: string; confirm_password: string }>(
    'user/User/recoverPassword',
  ),
  POSTUPDATEAREA: post<{ area: string }>('user/User/setArea'),
  POSTBIRTHDAY: post<{ birthday: string }>('user/User/setBirthday'),
  POSTCITY: post<{ city: string }>('user/User/setCity'),
  POSTFAMILYSITUATION: post<{ familysituation: string }>('user/User/setFamilySituation'),
  POSTPOSITION: post<{ position: string; education_img: string }>('user/User/setPosition'),
  POSTPROFESSIONAL: post<{ professional: string }>('user/User/setProfessional'),
  POSTSEX: post<{ sex?: number }>('user/User/setSex'),
  POSTHANDLEORDERSTATUSS: post<{ online_state: number }>('user/User/setupOnlineStatus'),
  POSTUPCUSTOMER: post('user/User/upCustomer'),
  POSTUSERBINDUPDATE: post<{ sms_code: string; phone?: string; set_password?: string }>('user/User/update'),
  POSTCLOSERECOMMENDED: post('user/User/updateRecommended'),
  POSTAPPAYLISTENER: post('user/UserApplys/create'),
  POSTAPPAYLISTENERV: post<Application>('user/UserApplys/createTeacherApplys'),
  POSTAPPAYSDETAIL: post<{ id?: string | number }>('user/UserApplys/detailV3'),
  POSTAPPAYSTATUSV: post('user/UserApplys/getApplyStatusV2'),
  POSTAPPAYSTATUS: post('user/UserApplys/getStatus'),
  POSTGETTAGCATELIST: post('user/UserApplys/teacherApplysTag'),
  POSTAPPAYLIUPDATE: post<Application>('user/UserApplys/updateV3'),
  POSTAPPLEIDLOGIN: open<{
    user: string
    invite_code: string
    source_channel: number
    package_name: string
    authorizationCode: string
    identityToken: string
  }>('user/UserAuth/appleIdLogin'),
  POSTAPPJSSDK: open('user/UserAuth/getAppJSSDK'),
  POSTWECHACODE: post<{ url: string; scope: string; state: string }>('user/UserAuth/getCode'),
  POSTJSSDK: open<{ url: string }>('user/UserAuth/getJSSDK'),
  POSTQQCODER: post<{ param: string }>('user/UserAuth/getQQCode'),
  POSTQQAUTH: post<Returned & { client_type: number }>('user/UserAuth/qqAuth'),
  POSTQQAUTHAPP: open<Client & { access_token: string; openid: string; invite_code: string }>(
    'user/UserAuth/qqAuthApp',
  ),
  POSTAUTHXCXLOGIN: post('user/UserAuth/silentWechatMini'),
  POSTWECHAWXAPP: open<Client & { code: string; invite_code: string }>('user/UserAuth/wechatAppV2'),
  POSTAUTHCHATMINI: open('user/UserAuth/wechatMini'),
  POSTWECHAOFFICIAL: post<Returned & { scope: string }>('user/UserAuth/wechatOfficial'),
  POSTWECGATOFFOPENID: post<{ code: string }>('user/UserAuth/wechatOfficialOpenid'),
  POSTWECHATSCAN: post<Returned>('user/UserAuth/wechatScan'),
  POSTFOLLOWLISTENERLIST: post<{ fans_id: number; tid: number; status: 0 | 1 }>('user/UserFollow/create'),
  POSTLISTENERLIST: post('user/UserFollow/create'),
  POSTFANS: post<PeoplePage>('user/UserFollow/getFans'),
  POSTFOCUS: post<PeoplePage>('user/UserFollow/getFocus'),
  POSTISFOLLOWL: post<{ fid: number; uid?: number }>('user/UserFollow/getHomeFollow'),
  POSTADDINFORMATION: post<{ nickname?: string; introduction?: string; pic?: string }>(
    'user/UserInformation/addInformation',
  ),
  POSTINTRODUCTION: post<{ introduction: string; proof_img?: Picture[] }>('user/UserInformation/addInformation'),
  POSTINFORMATION: post('user/UserInformation/getUserInfoV3'),
  POSTADDTOPIC: post<{ label_name: { text: string }[]; label_id: string; content: string }>('user/UserLabel/addTopic'),
  POSTDELETELABEL: post<{ id: number }>('user/UserLabel/delete'),
  POSTGETMYLABEL: post('user/UserLabel/getMyLabel'),
  POSTPOSTHTLABEL: post<{ label_id: string }>('user/UserLabel/read'),
  POSTDECLARATION: post<{ id: string; desc: string }>('user/UserLabel/updateDeclaration'),
  POSTREGISTEREDSOURCE: post<{ url: string; ntype: string; source: number }>('user/UserLog/create'),
  POSTNOTESAVE: post<{ fid: string | number; title: string; depict: string }>('user/UserNote/create'),
  POSTUSERRECHARGE: post<{ bundle_id: string }>('user/UserRecharge/apple'),
  GETUSERRECHARGECREATE: post<RechargeFields>('user/UserRecharge/create'),
  POSTSYSTEMV: post<{ client_type: number; versions: string }>('user/UserRecharge/getConfig'),
  GETUSERRECHARGEGETDETAILS: post('user/UserRecharge/getDetails'),
  POSTUSERREST: post('user/UserRest/getRest'),
  POSTUSERUPDATEREST: post('user/UserRest/update'),
  GETUSERSETUPCALLONLINE: post<{ tid: string | number }>('user/UserSetup/callOnline'),
  POSTINSERTSETUP: post<{ type: number; state: number }>('user/UserSetup/insertUserSetup'),
  POSTSETUP: post('user/UserSetup/setupV2'),
  POSTUSERADDTAGQUESTION: post<Problems>('user/UserTag/addTagQuestionV2'),
  POSTUSERTAGEDITTAGQUESTION: post('user/UserTag/editTagQuestion'),
  POSTUSERTAGUPDATEAGQUESTION: post<Problems>('user/UserTag/setUpdateTagQuestion'),
  /** Whether a user should be asked what they want solved. */
  checkTagQuestion: post('user/UserTag/checkTagQuestion'),
  POSTUSERSKIPTAGQUESTION: post('user/UserTag/skipTagQuestion'),
  POSTVISITORS: post<PeoplePage>('user/UserVisitors/getVisitors'),
}
