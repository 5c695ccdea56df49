import type { Route } from '@/platform/pages/route'

/** Every screen of the app. A page is opened by its path; what its file holds stands at the same path under `src/`. */
export const routes = {
  'pages/home/home': { title: 'Velqa心理咨询-24小时在线免费咨询/倾诉平台', tab: true, bar: false, pullDown: true },
  'pages/home/webview': { title: '链接' },
  'pages/mind/mind': { title: '树洞广场', tab: true, bar: false, pullDown: true },
  'pages/utterance/utterance': { title: '倾诉', tab: true, bar: false, pullDown: true },
  'pages/recommended/recommended': { title: '消息', tab: true, bar: false, pullDown: true },
  'pages/my/my': { title: '我的', tab: true, bar: false, pullDown: true },
  'pages/login/login': { title: '用户密码登录', bar: false },
  'pages/login/h5/qqtransfer': { title: 'QQ登录中' },
  'pages/login/h5/scanlogin': { title: '微信扫码登录' },
  'pages/login/h5/scantransfer': { title: '微信扫码登录中' },
  'pages/login/h5/wxlogin': { title: '微信授权登录' },
  'pages/update/update': { title: '更新', bar: false },
  'pages/module_home/teenageMode': { title: '青少年模式' },
  'pages/module_home/teenageSetpass': { title: '青少年模式', bar: false, ground: '#FFFFFF' },
  'pages/module_home/teenageConfirmpass': { title: '青少年模式', bar: false, ground: '#FFFFFF' },
  'pages/module_home/content': { title: '文章详情' },
  'pages/module_home/news': { title: '心理杂志' },
  'pages/module_home/problem': { title: '常见问题' },
  'pages/module_home/problem_details': { title: '问题详情' },
  'pages/module_home/search': { title: '搜索', bar: false },
  'pages/module_home/search_res': { title: '搜索', bar: false },
  'pages/module_home/notice': { title: '通知' },
  'pages/module_home/contact': { title: '联系客服' },
  'pages/module_home/call': { title: '留言' },
  'pages/module_home/problemSelection': { title: '用户添加问题选择', bar: false },
  'pages/module_home/expectation': { title: '期望解决问题' },
  'pages/module_home/message': { title: '留言' },
  'pages/module_home/message_add': { title: '写留言' },
  'pages/module_home/empty': { title: '' },
  'pages/module_home/notice_detail': { title: '系统通知' },
  'pages/module_home/exam/exam': { title: '心理测试', barColor: '#FFFFFF' },
  'pages/module_home/exam/details': { title: '', barColor: '#FFFFFF' },
  'pages/module_home/exam/search': { title: '心理测试', barColor: '#FFFFFF' },
  'pages/module_home/exam/my': { title: '心理咨询', barColor: '#FFFFFF' },
  'pages/module_home/exam/evaluationlist': { title: '心理咨询', barColor: '#FFFFFF' },
  'pages/module_home/exam/begin': { title: '', barColor: '#FFFFFF' },
  'pages/module_home/exam/skype': { title: '', barColor: '#FFFFFF' },
  'pages/module_home/exam/results': { title: '', keyboard: 'resize', bounce: false, barColor: '#FFFFFF' },
  'pages/module_home/exam/evaluation': { title: '全部评论', keyboard: 'resize', bounce: false, barColor: '#FFFFFF' },
  'pages/module_home/train': { title: 'Velqa-心理咨询与感情倾诉', barColor: '#FFFFFF' },
  'pages/module_home/exam/wxapp': { title: 'Velqa-心理咨询与感情倾诉', barColor: '#FFFFFF' },
  'pages/module_home/sleepaudi': { title: '安心睡眠', bounce: false, barColor: 'transparent', barText: 'white' },
  'pages/module_home/audilist': { title: '催眠音频', barColor: 'transparent', barText: 'white' },
  'pages/module_home/audiplay': { title: '播放', bar: false, barText: 'white' },
  'pages/module_home/cycle': { title: '文字包周服务', bar: false },
  'pages/module_home/qtsutterance': { title: '倾诉', bar: false, pullDown: true },
  'pages/module_home/lowprice': { title: '低价咨询', bar: false, pullDown: true },
  'pages/module_home/supervision': { title: '名师督导', bar: false, pullDown: true },
  'pages/module_home/officialMark': { title: '官方推荐', barColor: '#FFFFFF' },
  'pages/module_home/course/index': { title: '学习成长' },
  'pages/module_home/course/details': { title: '课程详情', barColor: '#FFFFFF', ground: '#FFFFFF' },
  'pages/module_home/course/series': { title: '课程详情', barColor: '#FFFFFF', ground: '#FFFFFF' },
  'pages/module_home/course/myCourse': { title: '我的课程' },
  'pages/module_home/course/search': { title: '课程搜索', bar: false },
  'pages/module_home/store/join': { title: 'Velqa门店入驻' },
  'pages/module_home/store/details': { title: '门店详情', bar: false },
  'pages/module_home/store/list': { title: 'Velqa门店' },
  'pages/module_home/matching/oneMatching': { title: '匹配连线', bar: false, bounce: false },
  'pages/module_home/matching/releaseOrder': { title: '发单', bar: false, bounce: false },
  'pages/module_home/matching/matchingSuccess': { title: '匹配成功', bar: false, bounce: false },
  'pages/module_home/matching/cancelListening': { title: '取消倾听', bounce: false },
  'pages/module_home/matching/closeReason': { title: '取消原因', bounce: false },
  'pages/module_home/matching/orderHall': { title: '接单大厅', pullDown: true, bounce: false, ground: '#F7F8FA' },
  'pages/module_utterance/chat': { title: '聊天', bounce: false, scroll: false },
  'pages/module_utterance/chatHistory': { title: '聊天记录', bounce: false },
  'pages/module_utterance/chat_kefu': { title: '官方客服', bounce: false },
  'pages/module_utterance/payment': { title: '选择支付方式' },
  'pages/module_utterance/paymentV': { title: '选择支付方式' },
  'pages/module_utterance/payService': { title: '确认订单' },
  'pages/module_utterance/note': { title: '备注' },
  'pages/module_utterance/evaluate': { title: '评价' },
  'pages/module_utterance/guarantee': { title: '平台担保' },
  'pages/module_utterance/package': { title: '套餐', scroll: false },
  'pages/module_utterance/package_details': { title: '套餐详情', bar: false },
  'pages/module_utterance/package_open': { title: '服务开通' },
  'pages/module_utterance/search': { title: '套餐搜索', bar: false },
  'pages/module_utterance/roomQn': { title: '聊天', barColor: 'transparent', barText: 'white' },
  'pages/module_utterance/roomTx': { title: '聊天', barColor: 'transparent', barText: 'white' },
  'pages/module_utterance/call': { title: '通话', bar: false },
  'pages/module_utterance/calldudu': { title: '通话', bar: false },
  'pages/module_utterance/videoCall': { title: '通话', bar: false },
  'pages/module_utterance/callh5': { title: '通话', bar: false },
  'pages/module_utterance/videoCall5': { title: '通话', bar: false },
  'pages/module_utterance/zengsong_coupons': { title: '赠送优惠券' },
  'pages/module_utterance/wxpay': { title: '' },
  'pages/module_utterance/replyedit': { title: '常用语编辑' },
  'pages/module_utterance/replyadd': { title: '添加常用语' },
  'pages/module_utterance/history': { title: '历史消息' },
  'pages/module_utterance/historyfk': { title: '历史访客' },
  'pages/module_mind/release': { title: '发布树洞' },
  'pages/module_mind/fordetails': { title: '树洞详情', keyboard: 'resize', bounce: false },
  'pages/module_mind/search': { title: '树洞搜索', bar: false },
  'pages/module_mind/xieyi': { title: 'Velqa树洞广场服务条款' },
  'pages/module_my/JoinPlatform': { title: '申请入驻平台' },
  'pages/module_my/listener': { title: '申请倾听师' },
  'pages/module_my/qssetup': { title: '设置' },
  'pages/module_my/pushSettings': { title: '推送设置' },
  'pages/module_my/setupcontent': { title: '账号设置' },
  'pages/module_my/bind_phone': { title: '绑定手机' },
  'pages/module_my/set_phone': { title: '更换手机号' },
  'pages/module_my/set_pwd': { title: '设置密码' },
  'pages/module_my/about': { title: '关于Velqa' },
  'pages/module_my/agreement': { title: '附录' },
  'pages/module_my/agreementdetails': { title: '', barColor: '#FFFFFF', ground: '#FFFFFF' },
  'pages/module_my/introduce': { title: '新功能介绍' },
  'pages/module_my/feedback': { title: '投诉反馈' },
  'pages/module_my/fans': { title: '粉丝' },
  'pages/module_my/focus': { title: '关注' },
  'pages/module_my/visitors': { title: '访客' },
  'pages/module_my/collection': { title: '收藏' },
  'pages/module_my/qsinformation': { title: '基本资料' },
  'pages/module_my/wallet': { title: '钱包' },
  'pages/module_my/skype': { title: '充值', keyboard: 'resize', barColor: '#EAF3F9', ground: '#EAF3F9' },
  'pages/module_my/order': { title: '我的订单' },
  'pages/module_my/payment': { title: '选择支付方式' },
  'pages/module_my/customer': { title: '潜在用户' },
  'pages/module_my/manual': { title: '倾听者手册' },
  'pages/module_my/andmore': { title: '倾听者手册' },
  'pages/module_my/aprovisions': { title: '' },
  'pages/module_my/listenersetup': { title: '倾听者设置' },
  'pages/module_my/personal': { title: '个人空间', bar: false, barText: 'white' },
  'pages/module_my/bill': { title: '账单' },
  'pages/module_my/region': { title: '地区' },
  'pages/module_my/StoreincomeDetails': { title: '收入明细' },
  'pages/module_my/incomeDetails': { title: '收入明细' },
  'pages/module_my/mylabel': { title: '我的标签' },
  'pages/module_my/declaration': { title: '个性宣言' },
  'pages/module_my/topic': { title: '添加话题' },
  'pages/module_my/userinfo': { title: '经历，资质' },
  'pages/module_my/topiclabel': { title: '添加经历' },
  'pages/module_my/custom': { title: '自定义标签' },
  'pages/module_my/appeal': { title: '添加诉求' },
  'pages/module_my/getcontent': { title: '个人简介' },
  'pages/module_my/otheruserinfo': { title: '其他资料' },
  'pages/module_my/career': { title: '选择职业' },
  'pages/module_my/autorep': { title: '设置自动回复' },
  'pages/module_my/fastrep': { title: '快捷回复(常用语)' },
  'pages/module_my/introducer': { title: '设置引导语' },
  'pages/module_my/addintroducer': { title: '增加引导语' },
  'pages/module_my/services': { title: '设置' },
  'pages/module_my/setPrice': { title: '设置价格' },
  'pages/module_my/mainPageBg': { title: '风采照片' },
  'pages/module_my/title_certificate': { title: '头衔证书' },
  'pages/module_my/field': { title: '擅长领域' },
  'pages/module_my/introduction': { title: '个人简介' },
  'pages/module_my/becomeExcellent': { title: '成为优秀' },
  'pages/module_my/becomeSupervision': { title: '成为督导师' },
  'pages/module_my/detail': { title: '明细' },
  'pages/module_my/callsetup': { title: '设置' },
  'pages/module_my/privacy': { title: '隐私设置' },
  'pages/module_my/qualification': { title: '上传证书' },
  'pages/module_my/blacklist': { title: '黑名单' },
  'pages/module_my/voice': { title: '声音签名' },
  'pages/module_my/timeProofInfo': { title: 'Velqa' },
  'pages/module_my/timeProof': { title: '时长证明' },
  'pages/module_my/promotionservices': { title: '推广服务' },
  'pages/module_my/promotionSketch': { title: '示意图' },
  'pages/module_my/promotionRules': { title: '老师推广服务规则说明' },
  'pages/module_my/promotionSuccess': { title: '推广支付成功', bar: false },
  'pages/module_my/labeltopiclabel': { title: '自定义诉求' },
  'pages/module_my/order_details': { title: '订单详情' },
  'pages/module_my/order_search': { title: '搜索我下的单' },
  'pages/module_my/appay_a': { title: '绑定手机' },
  'pages/module_my/appay_b': { title: '头衔证书' },
  'pages/module_my/appay_c': { title: '身份认证' },
  'pages/module_my/appay_d': { title: '完善信息' },
  'pages/module_my/appay_res': { title: '提交结果', bar: false },
  'pages/module_my/retrieve_pwd': { title: '找回密码' },
  'pages/module_my/order_refund': { title: '申请退款' },
  'pages/module_my/order_refund_detail': { title: '退款详情' },
  'pages/module_my/skype_list': { title: '充值明细' },
  'pages/module_my/order_evaluate': { title: '评价' },
  'pages/module_my/settlement': { title: '提现账户' },
  'pages/module_my/withdraw': { title: '申请结算' },
  'pages/module_my/set_server': { title: '设置服务' },
  'pages/module_my/server_edit': { title: '完善套餐资料' },
  'pages/module_my/server_history_edit': { title: '套餐资料' },
  'pages/module_my/server_edit_list': { title: '修改历史' },
  'pages/module_my/bill_bjz': { title: '退保证金账单' },
  'pages/module_my/refund_bzj': { title: '退保证金' },
  'pages/module_my/coupons': { title: '我的优惠券' },
  'pages/module_my/answer': { title: 'Ta的回答' },
  'pages/module_my/dynamic': { title: 'Ta的动态' },
  'pages/module_my/myhelp': { title: '我的树洞' },
  'pages/module_my/minute_call': { title: '按分钟通话' },
  'pages/module_my/invoice': { title: '发票申请' },
  'pages/module_my/invoiceorderlist': { title: '发票申请' },
  'pages/module_my/invoicerule': { title: '发票申请' },
  'pages/module_my/invoicehead': { title: '发票申请' },
  'pages/module_my/invoiceadd': { title: '发票申请' },
  'pages/module_my/invoicetrim': { title: '发票申请' },
  'pages/module_my/invoicecreate': { title: '发票申请' },
  'pages/module_my/followus': { title: '关注我们', barColor: '#FFFFFF' },
  'pages/module_my/ListenerServiceData': { title: '倾听师服务数据' },
  'pages/module_my/invite': { title: '邀请好友' },
  'pages/module_my/ranking': { title: '排行版', bar: false, barColor: '#1D4666', barText: 'white' },
  'pages/module_my/rankingList': { title: '排行榜榜单', bar: false },
  'pages/module_my/wxpay': { title: '' },
  'pages/module_my/signout': { title: '注销账号协议', barColor: '#FFFFFF', ground: '#FFFFFF' },
  'pages/module_my/closeReason': { title: '注销原因' },
  'pages/module_my/positiveReviews': { title: '优选好评' },
  'pages/module_my/master_rules': { title: '名师规则', bar: false },
  'pages/module_my/master_score_record': { title: '分值记录' },
  'pages/module_my/resttime': { title: '休息时间' },
  'pages/module_my/reportingCenter/index': { title: '举报中心' },
  'pages/module_my/reportingCenter/repordetails': { title: '举报违规' },
  'pages/module_my/reportingCenter/reporSuccess': { title: '举报违规' },
  'pages/module_my/reportingCenter/reporChat': { title: '举报违规', scroll: false },
  'pages/module_my/reportingCenter/myReport': { title: '我的举报' },
  'pages/module_my/reportingCenter/problem': { title: '常见问题' },
  'pages/module_my/reportingCenter/myReportDetails': { title: '举报进度' },
} as const satisfies Record<string, Route>

export type PagePath = keyof typeof routes

type Value = string | number | undefined
/** The names that must be written, and those that may be left out. An address holds all values as text. */
type Takes<Needed extends string, Possible extends string = never> = Record<Needed, Value> &
  Partial<Record<Possible, Value>>

/** What each page is opened with. Those that are missing here take nothing. */
export interface PageQueries {
  'pages/home/home': Takes<never, 'login'>
  'pages/home/webview': Takes<never, 'src' | 'title'>
  'pages/login/h5/scanlogin': Takes<'state'>
  'pages/module_home/teenageConfirmpass': Takes<'type'>
  'pages/module_home/content': Takes<'id' | 'pageType'>
  'pages/module_home/news': Takes<'pageType'>
  'pages/module_home/problem_details': Takes<'id' | 'title'>
  'pages/module_home/search': Takes<never, 'identity'>
  'pages/module_home/search_res': Takes<'key' | 'identity'>
  'pages/module_home/notice': Takes<'type'>
  'pages/module_home/expectation': Takes<never, 'expectationType'>
  'pages/module_home/message': Takes<'id'>
  'pages/module_home/message_add': Takes<'id'>
  'pages/module_home/notice_detail': Takes<never, 'id'>
  'pages/module_home/exam/exam': Takes<never, 'type'>
  'pages/module_home/exam/details': Takes<'id'>
  'pages/module_home/exam/search': Takes<never, 'searchKey'>
  'pages/module_home/exam/evaluationlist': Takes<'id' | 'activeKey'>
  'pages/module_home/exam/begin': Takes<'order_sn' | 'id', 'payback'>
  'pages/module_home/exam/skype': Takes<'order_sn' | 'id'>
  'pages/module_home/exam/results': Takes<'order_sn'>
  'pages/module_home/exam/evaluation': Takes<'question_id'>
  'pages/module_home/sleepaudi': Takes<'curr' | 'id'>
  'pages/module_home/audilist': Takes<'id' | 'name'>
  'pages/module_home/audiplay': Takes<'id'>
  'pages/module_home/cycle': Takes<never, 'type'>
  'pages/module_home/qtsutterance': Takes<never, 'type'>
  'pages/module_home/lowprice': Takes<never, 'scene' | 'type'>
  'pages/module_home/course/details': Takes<'id'>
  'pages/module_home/course/series': Takes<'id'>
  'pages/module_home/store/details': Takes<'id'>
  'pages/module_home/matching/orderHall': Takes<never, 'tab'>
  'pages/module_utterance/chat': Takes<never, 'layer' | 'servicestype' | 'recommended' | 'param'>
  'pages/module_utterance/chatHistory': Takes<'param'>
  'pages/module_utterance/chat_kefu': Takes<never, 'layer' | 'recommended'>
  'pages/module_utterance/payment': Takes<
    never,
    'type' | 'fid' | 'mark_id' | 'goods_id' | 'day' | 'pc_num' | '_page' | 'cate' | 'chat_time' | 'chat_id'
  >
  'pages/module_utterance/paymentV': Takes<
    never,
    | 'type'
    | 'goods_id'
    | 'fid'
    | 'mark_id'
    | 'chat_id'
    | 'money'
    | 'pc_num'
    | 'end_type'
    | 'cover'
    | 'instructor'
    | 'name'
    | 'total_lectures'
    | 'uid'
    | 'cate'
    | 'day'
  >
  'pages/module_utterance/payService': Takes<
    'service_id' | 'fid' | 'mark_id' | 'chat_id' | 'purchase_num',
    'tid' | 'money' | 'coupon_id'
  >
  'pages/module_utterance/note': Takes<'fid' | 'mark_id'>
  'pages/module_utterance/evaluate': Takes<'id'>
  'pages/module_utterance/package': Takes<never, 'id' | 'title'>
  'pages/module_utterance/package_details': Takes<'id', 'source'>
  'pages/module_utterance/package_open': Takes<never, 'type'>
  'pages/module_utterance/roomQn': Takes<never, 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/roomTx': Takes<never, 'isVideo' | 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/call': Takes<never, 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/calldudu': Takes<never, 'mark_id'>
  'pages/module_utterance/videoCall': Takes<never, 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/callh5': Takes<never, 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/videoCall5': Takes<never, 'isMaster' | 'channelId' | 'oid'>
  'pages/module_utterance/zengsong_coupons': Takes<'mark_id' | 'fid'>
  'pages/module_utterance/replyadd': Takes<never, 'id' | 'content'>
  'pages/module_mind/release': Takes<'id'>
  'pages/module_mind/fordetails': Takes<'id'>
  'pages/module_my/listener': Takes<'type'>
  'pages/module_my/set_phone': Takes<never, 'type'>
  'pages/module_my/agreementdetails': Takes<never, 'id' | 'type'>
  'pages/module_my/fans': Takes<never, 'id'>
  'pages/module_my/focus': Takes<never, 'id'>
  'pages/module_my/visitors': Takes<never, 'id'>
  'pages/module_my/payment': Takes<'order_id', 'type'>
  'pages/module_my/customer': Takes<never, 'id'>
  'pages/module_my/manual': Takes<never, 'id' | 'img'>
  'pages/module_my/andmore': Takes<'id', 'img'>
  'pages/module_my/aprovisions': Takes<'id' | 'img'>
  'pages/module_my/personal': Takes<never, 'auth' | 'source' | 'id'>
  'pages/module_my/region': Takes<never, 'area'>
  'pages/module_my/declaration': Takes<'text' | 'id' | 'raction'>
  'pages/module_my/topiclabel': Takes<never, 'id' | 'raction'>
  'pages/module_my/custom': Takes<never, 'id' | 'raction'>
  'pages/module_my/otheruserinfo': Takes<'type'>
  'pages/module_my/promotionSketch': Takes<'id'>
  'pages/module_my/labeltopiclabel': Takes<'id', 'raction'>
  'pages/module_my/order_details': Takes<never, 'order_id' | 'tid' | 'type' | 'param'>
  'pages/module_my/appay_a': Takes<'type'>
  'pages/module_my/appay_b': Takes<'type'>
  'pages/module_my/appay_c': Takes<'type'>
  'pages/module_my/appay_d': Takes<'type'>
  'pages/module_my/order_refund': Takes<never, 'uid' | 'fid' | 'order_id' | 'money'>
  'pages/module_my/order_refund_detail': Takes<never, 'uid' | 'fid' | 'order_id'>
  'pages/module_my/order_evaluate': Takes<never, 'uid' | 'fid' | 'order_id'>
  'pages/module_my/set_server': Takes<never, 'type'>
  'pages/module_my/server_edit': Takes<'type' | 'cate' | 'id'>
  'pages/module_my/server_history_edit': Takes<'type' | 'cate' | 'id', 'subType'>
  'pages/module_my/server_edit_list': Takes<'id'>
  'pages/module_my/refund_bzj': Takes<'type'>
  'pages/module_my/answer': Takes<'id'>
  'pages/module_my/dynamic': Takes<'id'>
  'pages/module_my/myhelp': Takes<never, 'type'>
  'pages/module_my/invoiceadd': Takes<'type', 'id'>
  'pages/module_my/invoicetrim': Takes<'id', 'type'>
  'pages/module_my/invite': Takes<never, 'invite_code'>
  'pages/module_my/rankingList': Takes<never, 'ranking_index'>
  'pages/module_my/reportingCenter/repordetails': Takes<
    never,
    'id' | 'order_id' | 'anonymous' | 'scene_id' | 'content_id'
  >
  'pages/module_my/reportingCenter/reporSuccess': Takes<never, 'id' | 'issue_type' | 'anonymous'>
  'pages/module_my/reportingCenter/reporChat': Takes<'param'>
  'pages/module_my/reportingCenter/myReport': Takes<'type'>
  'pages/module_my/reportingCenter/myReportDetails': Takes<'order_id'>
}

/** The tabs in their order. */
export const tabs = [
  { path: 'pages/home/home', text: '首页', icon: 'home' },
  { path: 'pages/mind/mind', text: '树洞', icon: 'mind' },
  { path: 'pages/utterance/utterance', text: '咨询/倾诉', icon: 'utterance' },
  { path: 'pages/recommended/recommended', text: '消息', icon: 'messages' },
  { path: 'pages/my/my', text: '我的', icon: 'my' },
] as const

/** Where in the tab bar a text or a number changes. */
export const TabIndex = { Consult: 2, Messages: 3 } as const

export const isTab = (path: string) => tabs.some((tab) => tab.path === path)
