/*
 * Turns the coin lines of the book into the pages of somebody's bill. The balance after each line
 * is not stored but worked out backwards from the coins they have now, which holds only as long as
 * book and `coins` agree.
 */
import { pageOf } from '../engine/lists'
import type { Person, World } from '../engine/world'
import { linesOf, type Movement, toCents } from './book'

const remarks: Record<Movement['why'], string> = {
  recharge: '充值成功',
  order: '购买服务',
  minute: '按分钟计费',
  gift: '答谢倾听师',
  refund: '已退回Velqa豆',
  withdrawal: '',
  reward: '',
}

/** What has become of somebody's coins, newest first, each with what was there afterwards. */
export function coinBill(world: World, me: Person, { cate, type, ...fields }: Record<string, unknown>) {
  // With 100 coins now and -12 as the newest line, that line shows 100 and the one before it 112.
  let gold = me.coins
  const records = linesOf(world, ({ purse, owner }) => purse === 'coins' && owner === me.id).map((line) => {
    const record = { line, gold: String(gold) }
    gold = toCents(gold - line.amount)
    return record
  })
  const isRecharge = Number(cate) === 1
  // Filtered only now, because every line counts for the balance, shown or not.
  const found = records.filter(({ line }) =>
    isRecharge ? line.why === 'recharge' : (Number(type) === 1) === line.amount > 0,
  )
  return pageOf(found, fields, ({ line, gold }) => ({
    name: line.why === 'recharge' ? 'Velqa豆充值' : line.title,
    much: `${line.amount > 0 ? '+' : ''}${line.amount}`,
    end: remarks[line.why],
    time: new Date(line.timestamp * 1000).toLocaleString('sv'),
    gold,
    couponsMoney: couponOf(world, line),
  }))
}

function couponOf({ orders }: World, { order_id = '', why }: Movement) {
  const order = orders[order_id]
  // What a coupon saved: a full price of 50 with 40 paid gives 10.
  return order && why === 'order' ? toCents(order.full_price - order.pay_price) : 0
}
