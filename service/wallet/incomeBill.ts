import { cut, pageOf } from '../engine/lists'
import { writeDay, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { linesOf, type Movement, sum, toCents } from './book'

const names: Record<Movement['why'], string> = {
  recharge: '',
  order: '订单收入',
  minute: '通话收入',
  gift: '答谢收入',
  refund: '订单退款',
  withdrawal: '提现',
  reward: '平台奖励',
}
/** What the app can narrow the list to. */
const categories: Movement['why'][][] = [[], ['order', 'minute'], ['refund'], ['gift'], ['reward']]

/** What a listener has earned, newest first. What was withdrawn stands in a list of its own. */
export function incomeBill(world: World, me: Person, fields: Record<string, unknown>) {
  const { product_cate, start_time, end_time } = fields
  const lines = withBalance(
    linesOf(world, ({ purse, owner, shop_id }) => purse === 'income' && owner === me.id && !shop_id),
  )
  const found = lines.filter(
    ({ line }) =>
      line.why !== 'withdrawal' &&
      (!product_cate || categories[Number(product_cate)]?.includes(line.why)) &&
      isWithin(line.timestamp, start_time, end_time),
  )
  const shown = cut(found, fields)
  const toRecord = ({ line, balance }: (typeof found)[number]) => ({
    name: names[line.why],
    much: withSign(line.amount),
    end: line.from ? `来自${world.people[line.from].nickname}` : '',
    time: writeTime(line.timestamp),
    user_headimg: world.people[line.from ?? me.id].headimg,
    is_settle: line.is_waiting ? 2 : 1,
    product_name: line.title,
    bill_money: balance,
  })
  return {
    list: shown.map(toRecord),
    count: found.length,
    income: sum(shown.map(({ line }) => line)).toFixed(2),
    date: start_time && end_time ? `${start_time}到${end_time}` : '全部时间',
  }
}

const colors = { in: '#17795A', out: '#D93A40', settled: '#656B72', waiting: '#B8440A' }

/** What a store has earned, newest first; what waits is not in its balance yet. */
export function storeBill(world: World, shop_id: number, fields: Record<string, unknown>) {
  const found = withBalance(linesOf(world, (line) => line.shop_id === shop_id)).filter(
    ({ line }) => !Number(fields.tab) || (Number(fields.tab) === 1) === line.amount > 0,
  )
  return pageOf(found, fields, ({ line, settled }) => ({
    title: line.title,
    balance_text: withSign(line.amount),
    balance_text_color_code: line.amount > 0 ? colors.in : colors.out,
    order_type_text: `${world.people[line.owner].nickname} · ${names[line.why]}`,
    status_text: line.is_waiting ? '待结算' : '已结算',
    status_text_color_code: line.is_waiting ? colors.waiting : colors.settled,
    create_time: writeTime(line.timestamp),
    back_balance_text: `余额：${settled}`,
  }))
}

/** Each line with what there was after it: in all, and without what waits. */
function withBalance(lines: Movement[]) {
  let all = sum(lines)
  let settled = sum(lines.filter(({ is_waiting }) => !is_waiting))
  return lines.map((line) => {
    const entry = { line, balance: all.toFixed(2), settled: settled.toFixed(2) }
    all = toCents(all - line.amount)
    if (!line.is_waiting) settled = toCents(settled - line.amount)
    return entry
  })
}

const withSign = (amount: number) => `${amount > 0 ? '+' : ''}${amount.toFixed(2)}`

function isWithin(timestamp: number, start: unknown, end: unknown) {
  const day = writeDay(timestamp)
  return (!start || day >= String(start)) && (!end || day <= String(end))
}
