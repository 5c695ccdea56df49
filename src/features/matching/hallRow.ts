import { type Shaped, shape } from '@/common/api/shape'

const Button = { button: 'count', button_tip: 'text' } as const

/** What stands in the hall: a user's request, or an order that the service hands out. */
export const HallEntry = shape({
  /** 1 for a request. */
  type: 'number',
  order_id: 'value',
  match_order: {
    count_down: 'end',
    cate: 'text',
    uid: 'id?',
    user: { headimg: 'text', nickname: 'text' },
    price_data: { price: 'value', unit: 'text' },
    button_data: Button,
  },
  order_dispatch: {
    title: 'text',
    /** 1 while listeners can sign up. */
    status_type: 'number',
    status_text: 'text',
    count_down: 'end',
    user: { id: 'id?', headimg: 'text', nickname: 'text' },
    order_category_text: 'text',
    tip: 'text',
    price_data: { symbol: 'text', price: 'value', slash: 'text', order_time: 'value', order_time_unit: 'text' },
    button_data: Button,
  },
})
export type HallEntry = Shaped<typeof HallEntry>

/** Both kinds as a listener sees them. */
export interface HallRow {
  key: string
  order_id?: number | string
  isRequest: boolean
  /** What it is: for a request the topic. */
  title: string
  /** How it stands, or what its time is for. */
  state: string
  endsAt?: number
  user?: { nickname: string; headimg: string }
  /** The user, also when neither their name nor their picture is shown. */
  partner?: number
  about?: string
  price?: { symbol?: string; amount?: number | string; unit?: string }
  tip?: string
  /** What can be done with it, and what the button or the note in its place says. */
  action?: 'signUp' | 'talk'
  label: string
}

/** Nothing when it tells no more than its number. */
export function toRow({ type, order_id, match_order, order_dispatch }: HallEntry): HallRow | undefined {
  const told = type === 1 ? match_order && readRequest(match_order) : order_dispatch && readDispatch(order_dispatch)
  return told && { key: `${type}-${order_id}`, order_id, ...told }
}

const WON = 5
const requestLabels: Record<number, string> = {
  1: '立即报名',
  2: '等待用户选择',
  3: '未被选中',
  4: '已取消',
  [WON]: '前往倾听',
}

function readRequest({ button_data, price_data, user, uid, ...order }: NonNullable<HallEntry['match_order']>) {
  const { button = 0, button_tip } = button_data ?? {}
  return {
    isRequest: true,
    title: order.cate,
    ...(button === WON ? { state: '已成交' } : { state: '报名剩余时间', endsAt: order.count_down }),
    user,
    partner: uid,
    price: price_data && (price_data.price ? { amount: price_data.price, unit: price_data.unit } : {}),
    tip: button_tip,
    action: actionOf(button, WON),
    label: requestLabels[button] ?? '',
  }
}

function readDispatch({ button_data, price_data, ...order }: NonNullable<HallEntry['order_dispatch']>) {
  const { button = 0, button_tip = '' } = button_data ?? {}
  return {
    isRequest: false,
    title: order.title,
    ...(order.status_type === 1 ? { state: '报名时间', endsAt: order.count_down } : { state: order.status_text }),
    user: order.user,
    partner: order.user?.id,
    about: order.order_category_text,
    price: price_data && {
      symbol: price_data.symbol,
      amount: price_data.price,
      unit: `${price_data.slash}${price_data.order_time ?? ''}${price_data.order_time_unit}`,
    },
    tip: order.tip,
    action: actionOf(button, 2),
    label: button_tip,
  }
}

function actionOf(button: number, won: number): HallRow['action'] {
  if (button === 1) return 'signUp'
  return button === won ? 'talk' : undefined
}
