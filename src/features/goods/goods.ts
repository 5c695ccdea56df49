import type { IconName } from '@/components/Icon'

interface Goods {
  title: string
  /** 1 text, 2 calls, 3 to 6 packages of both, 8 and 9 what listeners buy. Deposits have none. */
  order_type?: number
  /** 1 for what is used in a call, else 2. */
  payTWtype: 1 | 2
  /** Whoever buys it can be called: with their number. */
  needsPhone?: boolean
}

/** What is sold by a code. */
const goods = {
  W: { title: '文字服务', order_type: 1, payTWtype: 2 },
  T: { title: '通话服务', order_type: 2, payTWtype: 1, needsPhone: true },
  WZTCXD: { title: '文字成长套餐', order_type: 3, payTWtype: 2 },
  THTCXD: { title: '通话成长套餐', order_type: 4, payTWtype: 1, needsPhone: true },
  WZMLXD: { title: '文字命理套餐', order_type: 5, payTWtype: 2 },
  THMLXD: { title: '通话命理套餐', order_type: 6, payTWtype: 1, needsPhone: true },
  JSBZY: { title: '解锁用户推荐服务', order_type: 8, payTWtype: 2 },
  SLY: { title: 'Velqa优质倾听师训练营', order_type: 9, payTWtype: 1, needsPhone: true },
  ALLTC: { title: '文字和通话成长套餐服务保证金', payTWtype: 2 },
  WZTC: { title: '文字成长套餐服务保证金', payTWtype: 2 },
  THTC: { title: '通话成长套餐服务保证金', payTWtype: 2 },
  MLFW: { title: '文字和通话命理套餐服务保证金', payTWtype: 2 },
  WZML: { title: '文字命理套餐服务保证金', payTWtype: 2 },
  THML: { title: '通话命理套餐服务保证金', payTWtype: 2 },
} satisfies Record<string, Goods>

const nothing: Goods = { title: '', payTWtype: 2 }

export const goodsOf = (code = ''): Goods => (Object.hasOwn(goods, code) ? goods[code as keyof typeof goods] : nothing)

/** What a listener leaves with the service for the packages on sale. */
export const isDeposit = (code: string) => ['ALLTC', 'WZTC', 'THTC', 'MLFW', 'WZML', 'THML'].includes(code)

export function titleOf(code = '', day?: number | string) {
  const { title } = goodsOf(code)
  return Number(day) && /^(WZ|TH)(TC|ML)XD$/.test(code) ? `${title} 有效期${day}天` : title
}

/** The line beneath the title. */
export function detailOf({
  cate = '',
  day = '',
  chat_time,
}: {
  cate?: string
  day?: string | number
  chat_time?: unknown
}) {
  if (cate === 'WZTCXD' || cate === 'WZMLXD') return '倾听师不定时给予回复'
  if (cate === 'JSBZY') return `时长${day}天`
  return Number(chat_time) > 0 ? `时长${chat_time}分钟` : ''
}

export const iconOf = (code?: string): IconName =>
  code === 'JSBZY' ? 'unlocked' : code === 'SLY' ? 'book' : 'microphone'

/** Shown beside a single call. */
export const CALL_GIFT = '下单赠送5条免费聊天次数'
