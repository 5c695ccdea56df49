import { open, post } from './endpoint'
import type { PayMethod } from './payment'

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

export const user = {
  POSTCANCELLATION: post('user/AddDelete/cancel'),
  GETUSERDELETEREASON: post('user/AddDelete/reason'),
  POSTBILLV: post('user/Bill/getBillV2'),
  POSTBILL: post('user/Bill/getGoldPageList'),
  POSTWALLETGETBILL: post<{ type: 1; cate: 1; identity: number; uid: number; limit: number; page: number }>(
    'user/Bill/getGoldPageList',
  ),
  POSTWALLET: post<{ uid?: number }>('user/Bill/purse'),
  POSTHANDLEBLACKLIST: post('user/Blacklist/create'),
  POSTADDBLACKLIST: post('user/Blacklist/delete'),
  POSTBLACKLIST: post('user/Blacklist/getList'),
  POSTCOLLECTION: post('user/Collection/getCollection'),
  POSTMYCOLLECTION: post('user/Goodcollection/getCollection'),
  POSTCOUNT: post('user/ImRead/getCount'),
  POSTINVOICEORDERPRICE: post<{ order_id: string[] }>('user/Invoice/calcOrderPrice'),
  POSTINVOICECREATE: post<InvoiceTitle & { type: number; remarks: string; email: string; order_id: string[] }>(
    'user/Invoice/create',
  ),
  POSTINVOICEORDERLIST: post<{ page: number; limit: number }>('user/Invoice/getOrderList'),
  /** `status` 0 has been issued, 1 applied for. */
  POSTINVOICELIST: post<{ page: number; limit: number; status: number }>('user/Invoice/getPageList'),
  POSTINVOICEADD: post<InvoiceTitle & { type: string }>('user/InvoiceHead/create'),
  POSTINVOICEDEFAULT: post<{ type: number }>('user/InvoiceHead/default'),
  POSTINVOICEDELETE: post<{ id: number }>('user/InvoiceHead/delete'),
  POSTINVOICEHEAD: post<{ page: number; limit: number; type: number }>('user/InvoiceHead/getPageList'),
  POSTINVOICEGETREAD: post<{ id: number }>('user/InvoiceHead/read'),
  POSTINVOICEUPDATE: post<InvoiceTitle & { type: number; id: number }>('user/InvoiceHead/update'),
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
  POSTUSERTAGGETCATELIST: post('user/Tag/getCateList'),
  POSTUSERTAGGETTAGCATELIST: post('user/Tag/getTagCateList'),
  POSTUSERTEENCREATE: post('user/Teen/create'),
  POSTUSERTEENGETSTATUS: post('user/Teen/getStatus'),
  POSTUSERTEENCHECK: post('user/Teen/setStatus'),
  POSTCHECKNICKNAME: post('user/User/checkNickname'),
  POSTHOTLISTENER: open('user/User/getHotListener'),
  POSTHELPLIST: post('user/User/getIndexUserList'),
  POSTINVITECODE: post('user/User/getInviteCode'),
  /** 1 today, 2 this month. */
  POSTOPERATINGS: post<{ type: 1 | 2; from_id?: number }>('user/User/getOperatings'),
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
  listHelpCategories: post('user/Tag/getList'),
  POSTHELPPAGELIST: post('user/User/getUserPageListByVipV3'),
  POSTSETUCONTENTV: post('user/User/getV2SetupContent'),
  GETINDEXLIST: post('user/User/getV3IndexTeacherList'),
  POSTSHOPTEACHERLIST: post('user/User/getV3IndexTeacherList'),
  POSTCHATUSERINFO: post<{ user_id?: number }>('user/User/getV3UserInfo'),
  POSTMYINDEX: post('user/User/getV3UserInfo'),
  listConsultants: post('user/User/getIndexConsultantListV3'),
  listTeachers: post('user/User/getV3TeacherList'),
  listCheapTeachers: post('user/User/getV4TeacherList'),
  listCheapTeachersSorted: post('user/User/getV4SortTeacherList'),
  listTeachersSorted: post<{ page: number; id: number; tag?: string | number }>('user/User/getV3SortTeacherList'),
  POSTISCUSTOMER: post('user/User/isCustomer'),
  POSTLOGOUT: post('user/User/logout'),
  POSTPCLOGIN: open<Client & { phone: string; password: string }>('user/User/passwordLogin'),
  POSTLOGINPHONE: open<Client & { phone: string; code: string; invite_code: string }>('user/User/phoneLogin'),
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
  POSTAPPLEIDLOGIN: open('user/UserAuth/appleIdLogin'),
  POSTAPPJSSDK: open('user/UserAuth/getAppJSSDK'),
  POSTWECHACODE: post<{ url: string; scope: string; state?: string }>('user/UserAuth/getCode'),
  POSTJSSDK: open('user/UserAuth/getJSSDK'),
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
  POSTUSERRECHARGE: post<{ bundle_id: string }>('user/UserRecharge/apple'),
  GETUSERRECHARGECREATE: post<RechargeFields>('user/UserRecharge/create'),
  POSTSYSTEMV: post<{ client_type: number; versions: string }>('user/UserRecharge/getConfig'),
  GETUSERRECHARGEGETDETAILS: post('user/UserRecharge/getDetails'),
  POSTUSERREST: post('user/UserRest/getRest'),
  POSTUSERUPDATEREST: post('user/UserRest/update'),
  GETUSERSETUPCALLONLINE: post('user/UserSetup/callOnline'),
  POSTINSERTSETUP: post('user/UserSetup/insertUserSetup'),
  POSTSETUP: post('user/UserSetup/setupV2'),
  POSTUSERADDTAGQUESTION: post('user/UserTag/addTagQuestionV2'),
  POSTUSERTAGEDITTAGQUESTION: post('user/UserTag/editTagQuestion'),
  POSTUSERTAGUPDATEAGQUESTION: post('user/UserTag/setUpdateTagQuestion'),
  /** Whether a user should be asked what they want solved. */
  checkTagQuestion: post('user/UserTag/checkTagQuestion'),
  POSTUSERSKIPTAGQUESTION: post('user/UserTag/skipTagQuestion'),
  POSTVISITORS: post('user/UserVisitors/getVisitors'),
}
