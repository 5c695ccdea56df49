import { open, post } from './endpoint'
import type { ArticleId, BillPage, PageFields, Picture, Since } from './fields'
import type { OrderFields } from './order'

/** A page of the packages of one family and category. */
interface PackagePage {
  type: string
  cate_id: number
  page: number
}

/** The packages of a listener, each with its price, and which kinds are on sale. */
interface PackagePrices {
  packagevoice: number
  packagetext: number
  packagevideo?: number
  thlist: object[]
  wzList: object[]
  spList?: object[]
  /** Which places have a new price. */
  thsfxg?: { zhi: number }[]
  wzsfxg?: { zhi: number }[]
}

/** A board of listeners; some have ranges. */
interface Ranking {
  time_range?: number | string
}

/** What a listener writes about a package of their own. */
export interface PackageMaterial {
  logo: string
  title: string
  info: string
  /** Minutes in one unit. */
  time: number | string
  /** The fewest units that are sold, twice. */
  num: number | string
  price: number | string
  sort_id: number | string
  pc_num: number | string
  /** 4 voice, 10 video. */
  type: number
}

export const teacher = {
  POSTSAVEAUTOREP: post<{ text1: string; text2: string; text3: string; text4: string }>('teacher/Autorep/create'),
  POSTAUTOREPLY: post('teacher/Autorep/getAutoReply'),
  POSTAUTOREP: post('teacher/Autorep/getInfo'),
  POSTSETAUTOREPLY: post<{ is_first_reply: number; is_rest_reply: number }>('teacher/Autorep/setAutoReply'),
  POSTGIFTSLIST: post('teacher/Gifts/getList'),
  POSTGIFTSORDERCREATE: post<{ mark_id: string; gifts_id: number | ''; number: 1 }>('teacher/GiftsOrder/create'),
  POSTCALLPRICEINFO: post('teacher/Goods/getCallPrice'),
  POSTTEACHERFIXEDSERVICELIST: post('teacher/Goods/getFixedServiceList'),
  POSTSTARTMINUTEPRICE: post<{ teacher_uid: number; mark_id?: string }>('teacher/Goods/getMinuteData'),
  POSTGETPACKAGEALLLIST: post<PackagePage>('teacher/Goods/getPackageAllListV2'),
  POSTSERVERPRICE: post('teacher/Goods/getServiceList'),
  POSTSERVERPRICEV: post<{
    mark_id: number | string
    is_push_order: 0 | 1
    services_type: number | string
    service_id: number | string
    teacher_uid: number
  }>('teacher/Goods/getServiceListV5'),
  POSTTEACHERSINGLESERVICELIST: post('teacher/Goods/getSingleServiceList'),
  POSTGROWTHPLANPACKAGELISTV: post<PackagePage>('teacher/Goods/packageListV2'),
  POSTSETCALLPRICE: post<{ price: string | number; open: number }>('teacher/Goods/setCallPrice'),
  POSTPERFECTPACKAGEADD: post<PackageMaterial>('teacher/Goods/setPperfectPackageAddV2'),
  countPackageView: post<{ id: number }>('teacher/Goods/setthemePackageView'),
  GETTRAINCAMP: post('teacher/Goods/trainingCamp'),
  POSTGETSERVICESTATUS: post('teacher/Package/getPackageStatus'),
  POSTGETTHEMEPACKAGELIST: post<Partial<Since>>('teacher/Package/getThemePackageListV2'),
  POSTGROWTHPLANHOTSEARCH: post('teacher/Package/hotSearch'),
  POSTPACKAGEDETAILS: post<{ id: string; source: string }>('teacher/Package/packageDetails'),
  POSTGROWTHPLANRECLIST: post<{ goodid: number; sort_id?: number; type?: number }>('teacher/Package/reclist'),
  /** 1 collects a package, 2 removes it. */
  POSTGROWTHPLANSCSZTYPE: post<{ goodid: number; type: 1 | 2 }>('teacher/Package/scsztype'),
  POSTGROWTHPLANSCZSHU: post('teacher/Package/sczshu'),
  POSTGROWTHPLANSEARCHLIST: post<{ searchKey: string; page: number; limit: number }>('teacher/Package/searchListV2'),
  GETPROOFCREATE: post('teacher/Proof/create'),
  GETPROOFGETCONFIG: post('teacher/Proof/getConfig'),
  GETPROOFUPDATE: post<{ order_id: string; is_download: number }>('teacher/Proof/update'),
  GETMARKCREATE: post<{ id: string | number }>('teacher/RecLogo/create'),
  GETMARKGETCONFIG: post('teacher/RecLogo/getConfig'),
  POSTUSERADDSETTLEMENT: post<{ name: string; bank: string; whereltls: string; iccid: string; id_card: string }>(
    'teacher/Settlement/create',
  ),
  POSTUSERSETTLEMENTINFO: post('teacher/Settlement/index'),
  POSTTIXIANINFO: post('teacher/Settlement/withdraw'),
  POSTGETEXPERIENCE: post<{ label_name: { text: string }[]; way: string }>('teacher/Setup/addExperience'),
  POSTCALLSERVICE: post('teacher/Setup/callService'),
  POSTCALLSETUP: post('teacher/Setup/callSetup'),
  POSTCUSTOMPACKAGESTATUS: post('teacher/Setup/customPackageOpenStatus'),
  POSTCUSTOMPACKAGESAVE: post<{ open: number }>('teacher/Setup/customPackageSave'),
  POSTEARNESTMONEYSTATUS: post('teacher/Setup/earnestMoneyStatus'),
  POSTGETLISTENERSETUP: post('teacher/Setup/getList'),
  POSTLISTENERSETUPPURPOSE: post('teacher/Setup/getPurposeV2'),
  POSTGETUSERINFO: post('teacher/Setup/getUserInfo'),
  POSTSETUPHISTORICALREVIEWDETAIL: post<{ id: string }>('teacher/Setup/historicalReviewDetail'),
  /** `data` is the material as JSON text. */
  POSTSETUPHISTORICALREVIEWREVIEWEDIT: post<{ id: string; goods_id?: number; data: string }>(
    'teacher/Setup/historicalReviewEdit',
  ),
  POSTSETUPHISTORICALREVIEWLIST: post<{ goods_id: string }>('teacher/Setup/historicalReviewList'),
  POSTLISTENERSETUPIMGLIST: post('teacher/Setup/imgList'),
  POSTLISTENERSETUPLISTTK: post('teacher/Setup/listtk'),
  POSTLISTENERSETUPNUMEROLOGYPURPOSE: post('teacher/Setup/numerologyPurpose'),
  POSTLISTENERSETUPNUMEROLOGYSAVE: post<{ item: PackagePrices }>('teacher/Setup/numerologySave'),
  POSTLISTENERSETUPNUMEROLOGYWZLIST: post('teacher/Setup/numerologyWzList'),
  POSTOPENNUMEROLOGYWZ: post('teacher/Setup/openNumerologyWz'),
  POSTPACKAGEALL: post('teacher/Setup/openPackageAll'),
  POSTPACKAGETH: post('teacher/Setup/openPackageTh'),
  POSTPACKAGEVIDEO: post('teacher/Setup/openPackageVideo'),
  POSTPACKAGEWZ: post('teacher/Setup/openPackageWz'),
  POSTPACKAGEOPENSTATUS: post<{ uid?: number; type: string }>('teacher/Setup/packageOpenStatus'),
  POSTPACKAGEBZJYPRICE: post('teacher/Setup/packagePayPrice'),
  POSTLISTENERSETUPPACKAGETHLIST: post('teacher/Setup/packageThList'),
  POSTLISTENERSETUPPACKAGELIST: post('teacher/Setup/packageV2List'),
  POSTLISTENERSETUPPACKAGEVIDEOLIST: post('teacher/Setup/packageVideoList'),
  POSTLISTENERSETUPPACKAGEWZLIST: post('teacher/Setup/packageWzList'),
  POSTREFUNDITEM: post<{ type: number }>('teacher/Setup/pageRefundData'),
  POSTPERFECTPACKAGEUPDATEFIND: post<{ id: string }>('teacher/Setup/perfectPackageV2UpdateFind'),
  POSTPNDEL: post<{ id: string }>('teacher/Setup/pnDel'),
  POSTREFUNDADD: post<{ order_id: string; order_id2: string; contact: string; backreason: string }>(
    'teacher/Setup/refund',
  ),
  POSTTEACHERCALLSERVICES: post('teacher/Setup/saveCallServices'),
  POSTREACHERSAVEFIXEDOPEN: post('teacher/Setup/saveFixedServicesOpen'),
  POSTSETUPONCESERVICES: post<
    Record<'text' | 'call' | 'video', { price: Record<`price${15 | 30 | 60}`, number>; open: unknown }>
  >('teacher/Setup/saveOnceServices'),
  POSTREACHERSAVESINGLESERVICESOPEN: post('teacher/Setup/saveSingleServicesOpen'),
  POSTTEACHERTEXTSERVICES: post('teacher/Setup/saveTextServices'),
  POSTTEACHERVIDEOSERVICES: post('teacher/Setup/saveVideoServices'),
  POSTSERVICES: post('teacher/Setup/services'),
  POSTLISTENERSETUPPACKAGESAVE: post<{ item: PackagePrices }>('teacher/Setup/setPackageSaveV2'),
  POSTCALLSETUPADD: post<{ list: { message: unknown; tax: unknown; minutes: unknown; type: string }[] }>(
    'teacher/Setup/submitCallSetup',
  ),
  POSTGETSERVICES:
    post<Record<`${'price' | 'tax'}${15 | 30 | 60}`, string | number | undefined>>('teacher/Setup/submitServices'),
  POSTTEXTSERVICES: post('teacher/Setup/textService'),
  POSTTEACHERSETUPUDPATECROWD: post('teacher/Setup/udpateCrowd'),
  POSTTEACHERSETUPUDPATESECT: post('teacher/Setup/udpateSect'),
  GETTEACHERBACKGROUNDIMG: post<{ pic_list: { src: string; path: string; is_upload?: boolean }[]; flag: 1 }>(
    'teacher/Setup/updateBackgroundImg',
  ),
  /** `data` is the material as JSON text. */
  POSTLISTENERSETUPUPDATESAVE: post<{ id: string; data: string }>('teacher/Setup/updatePerfectPackage'),
  POSTUPDATESKILLTITLE: post<{
    skill_title: object[]
    certificate: Picture[]
    certificate_source: Picture[]
    /** 1 when it must be reviewed. */
    flag: number
    certificate_time: string
    /** Years. */
    work: number | string
  }>('teacher/Setup/updateSkillTitle'),
  POSTSETUPVIDEOSERVICE: post('teacher/Setup/videoService'),
  POSTGROWTHPLANCATELISTT: post<{ type: string }>('teacher/Sort/cateList'),
  /** 1 packages for growth, 2 numerology. */
  POSTGROWTHPLANCATELIST: post<{ type: 1 | 2 }>('teacher/Sort/packageCateList'),
  GETSUPERVISIONCREATE: post<{ identity: number }>('teacher/SupervisionOrder/create'),
  POSTLISTENERLISTCOOT: post('teacher/Teacher/applyInfo'),
  POSTEXAMBEGINLIST: post<Since>('teacher/Teacher/beginListV3'),
  POSTCALLPACKAGESERVICCETEACHERLIST: post<PageFields>('teacher/Teacher/callPackageServiceTeacherList'),
  GETEXCELLENTTEACHERCREATE: post<{ identity: number }>('teacher/Teacher/create'),
  recommendTeacher: post('teacher/Teacher/getPopRec'),
  /** Whether somebody is invited to talk at once, and with whom they could. */
  readInvitation: post('teacher/Teacher/getExperienceRec'),
  POSTGETHIDDEN: post<{ uid?: number }>('teacher/Teacher/hidden'),
  POSTTEACHERLEADERBOARD: post<Ranking>('teacher/Teacher/leaderboard'),
  POSTTEACHERNEWSTARLIST: post<Ranking>('teacher/Teacher/newStarList'),
  POSTTEACHERRANKINGDESCRIBE: post('teacher/Teacher/rankingDescribe'),
  POSTTEACHERTAKEORDERLIST: post<Ranking>('teacher/Teacher/TakeOrderList'),
  POSTTEACHERHOMEPAGEUV: post<{ source: string; user_id: number }>('teacher/Teacher/teacherHomePageUv'),
  POSTTEXTPACKLIST: post<PageFields>('teacher/Teacher/weekTextServiceTeacherList'),
  POSTTEACHEREXTENCREATEORDER: post<{
    package_id: number
    package_name: string
    /** Carries how often the package can be bought. */
    category_id?: number | string
    duration: number
    price: number | string
  }>('teacher/TeacherAdOrders/create'),
  POSTTEACHEREXTENSIONCONFIG: post<{ package_id: number }>('teacher/TeacherAdPackageApplys/getConfig'),
  POSTTEACHERGETEXPLAINRULE: post('teacher/TeacherAdPackages/getExplainRule'),
  POSTTEACHEREXTENSIONFEE: post('teacher/TeacherAdPackages/index'),
  POSTTEACHEREXTENSIONVIEW: post<{ package_id: string }>('teacher/TeacherAdPackageView/getView'),
  GETARTICLECOLLEC: post<ArticleId & { type: 1 | 2; status: 1 | 2 }>('teacher/TeacherArticle/collection'),
  POSTCASESDETAIL: post<ArticleId>('teacher/TeacherArticle/detail'),
  GETOTHERPAGELIST: open<PageFields & { title: string }>('teacher/TeacherArticle/getPageList'),
  POSTOTHERARTICLE: open<ArticleId & { cid?: number }>('teacher/TeacherArticle/otherArticle'),
  GETARTICLEREADADD: post<ArticleId>('teacher/TeacherArticle/readAdd'),
  listCases: open('teacher/TeacherArticle/index'),
  GETEXCELLENTAPPLYCONFIG: post<{ identity: number }>('teacher/TeacherExcellentApply/getConfig'),
  GETEXCELLENTAPPLYISAPPLY: post<{ identity: number }>('teacher/TeacherExcellentApply/isApply'),
  GETTEACHERORDERCREATE: post<OrderFields & { vip_id: string }>('teacher/TeacherOrder/create'),
  POSTHELPGOODS: post('teacher/TeacherOrder/getVipData'),
  POSTHELPISORDER: post('teacher/TeacherOrder/isOrder'),
  GETSUPERVISIONCOOFIG: post('teacher/TeacherSupervisionApply/getConfig'),
  GETSUPERVISIONISAPPLY: post('teacher/TeacherSupervisionApply/isApply'),
  POSTTEACHERTAGADDCUSTOMTAG: post<{ tag_name: string }>('teacher/TeacherTag/addCustomTag'),
  POSTGETMYLABELADDTOPIC: post<{ tags: object[] }>('teacher/TeacherTag/addTag'),
  POSTTEACHERTAGDELCUSTOMTAG: post<{ id: number; tag_id: number }>('teacher/TeacherTag/delCustomTag'),
  POSTGETMYLABELV: post('teacher/TeacherTag/getTeacherTag'),
  GETTEACHERTRAINCREATE: post<Partial<OrderFields>>('teacher/TeacherTrain/create'),
  POSTTRAINISORDER: post('teacher/TeacherTrain/isOrder'),
  POSTADDPIC: post<{ list: Record<string, string>[] }>('teacher/UserAddcertificatel/create'),
  POSTRESTCREATE: post<{ start_time: string; end_time: string }>('teacher/UserRest/create'),
  POSTRESTDELETE: post<{ id: number }>('teacher/UserRest/delete'),
  POSTRESTINDEX: post('teacher/UserRest/index'),
  POSTRESTUPDATE: post<{ id: number; start_time: string; end_time: string }>('teacher/UserRest/update'),
  POSTUSERADDVOICE: post<{ src: string; time: number }>('teacher/Voice/addVoice'),
  POSTBATCHDELETE: post<{ id: string }>('teacher/Voice/batch_delete'),
  POSTUSERVOICELIST: post('teacher/Voice/getInfo'),
  POSTSETCURVOICE: post<{ src: string }>('teacher/Voice/switchVoice'),
  POSTAPPAYTIXIAN: post('teacher/Withdraw/apply'),
  POSTAPPAYTIXIANV: post<{ all: string; amount: string }>('teacher/Withdraw/applyV2'),
  POSTWITHDRAWCALCTAC: post<{ amount: string }>('teacher/Withdraw/calcTax'),
  POSTBILLWITHDRAWLIST: post<BillPage>('teacher/Withdraw/getPageList'),
}
