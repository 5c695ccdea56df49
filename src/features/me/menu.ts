import type { PagePath } from '@/common/routes'
import type { IconName } from '@/components/Icon'

/** What the tab tells about a person's doings. */
export interface Counter {
  id: number
  title: string
  count: string
  path: PagePath
  query?: Record<string, string>
}

const counters: Record<'follow' | 'visitors' | 'collection' | 'fans' | 'customer' | 'help' | 'answer', Counter> = {
  follow: { id: 1, title: '关注', count: 'follow', path: 'pages/module_my/focus' },
  visitors: { id: 3, title: '访客', count: 'visitors', path: 'pages/module_my/visitors' },
  collection: { id: 4, title: '收藏', count: 'collection', path: 'pages/module_my/collection' },
  fans: { id: 2, title: '粉丝', count: 'fans', path: 'pages/module_my/fans' },
  customer: { id: 5, title: '潜在客户', count: 'customer', path: 'pages/module_my/customer' },
  help: { id: 6, title: '树洞', count: 'help', path: 'pages/module_my/myhelp' },
  answer: { id: 7, title: '问答', count: 'answer', path: 'pages/module_my/myhelp', query: { type: '1' } },
}

export function countersFor(isListener: boolean) {
  const { follow, visitors, collection, fans, customer, help, answer } = counters
  return isListener
    ? [follow, visitors, collection, fans, customer, help]
    : [follow, visitors, collection, fans, help, answer]
}

/** Who looks at the menu, and what the service has turned on. */
export interface Viewer {
  /** 0 user, 1 listener, 2 counsellor. */
  identity: number
  isRisky?: boolean
  hidesPayment?: boolean
  join_us?: boolean
  business_cooperation?: boolean
  my_teen_pop?: boolean
}

export interface MenuEntry {
  id: number
  title: string
  icon: IconName
  /** A page of the app, or one of the service's website. */
  path?: PagePath
  site?: string
  /** Beside the title. */
  note?: string
  /** Who sees it; everybody when absent. */
  isFor?(viewer: Viewer): unknown
}

const users = ({ identity }: Viewer) => identity === 0
const sells = ({ hidesPayment }: Viewer) => !hidesPayment
export const ORDER_TAKING = 20002

/** Groups in the order of the page; the first one stands in large tiles. */
const groups: Record<'top' | 'user' | 'work' | 'growth' | 'service', MenuEntry[]> = {
  top: [
    { id: 10000, title: '钱包', icon: 'coins', path: 'pages/module_my/wallet' },
    { id: 10002, title: '订单', icon: 'receipt', path: 'pages/module_my/order', isFor: sells },
  ],
  user: [
    { id: 10004, title: '邀请有奖', icon: 'gift', path: 'pages/module_my/invite', isFor: sells },
    { id: 10005, title: '我的卡券', icon: 'ticket', path: 'pages/module_my/coupons', isFor: sells },
    { id: 10006, title: '申请咨询师/倾听师', icon: 'newcomer', path: 'pages/module_my/JoinPlatform' },
  ],
  work: [
    { id: 30001, title: '设置价格', icon: 'coins', path: 'pages/module_my/setPrice' },
    { id: 300022, title: '自动回复', icon: 'bubble', path: 'pages/module_my/autorep' },
    { id: 30002, title: '设置引导语', icon: 'talk', path: 'pages/module_my/introducer' },
    { id: ORDER_TAKING, title: '接单状态', icon: 'bell' },
    { id: 20004, title: '休息时间', icon: 'pause', path: 'pages/module_my/resttime' },
    { id: 30003, title: '倾听师设置', icon: 'gear', path: 'pages/module_my/listenersetup' },
  ],
  growth: [
    {
      id: 10012,
      title: '成为优秀',
      icon: 'top',
      path: 'pages/module_my/becomeExcellent',
      isFor: (viewer) => viewer.identity === 1 && sells(viewer),
    },
    {
      id: 10014,
      title: '成为督导',
      icon: 'top',
      path: 'pages/module_my/becomeSupervision',
      isFor: (viewer) => viewer.identity === 2 && sells(viewer),
    },
    { id: 10013, title: '时长证明', icon: 'checklist', path: 'pages/module_my/timeProof' },
    {
      id: 20005,
      title: '推广服务',
      icon: 'share',
      path: 'pages/module_my/promotionservices',
      note: '快速获取流量',
      isFor: ({ isRisky }) => !isRisky,
    },
    { id: 20001, title: '倾听师手册', icon: 'book', path: 'pages/module_my/manual' },
  ],
  service: [
    { id: 10011, title: '关注我们', icon: 'heart', path: 'pages/module_my/followus' },
    {
      id: 100053,
      title: '加入我们',
      icon: 'newcomer',
      site: 'module_my/JoinUs',
      isFor: (viewer) => viewer.join_us && sells(viewer),
    },
    {
      id: 100054,
      title: '商务合作',
      icon: 'place',
      site: 'module_my/resourceSharing',
      isFor: (viewer) => viewer.business_cooperation && sells(viewer),
    },
    { id: 10009, title: '联系客服', icon: 'headset', path: 'pages/module_home/problem' },
    { id: 10010, title: '投诉反馈', icon: 'warning', path: 'pages/module_my/feedback' },
    {
      id: 10016,
      title: '青少年模式',
      icon: 'lock',
      path: 'pages/module_home/teenageMode',
      isFor: (viewer) => viewer.my_teen_pop && sells(viewer),
    },
    { id: 10007, title: '关于Velqa', icon: 'question', path: 'pages/module_my/about' },
  ],
}

export function menuFor(viewer: Viewer) {
  const { top, user, work, growth, service } = groups
  const own = users(viewer) ? [top, user, service] : [top, work, growth, service]
  return own.map((group) => group.filter(({ isFor }) => !isFor || isFor(viewer)))
}
