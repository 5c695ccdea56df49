/*
 * Sells coins in two ways: create makes an order to be paid like others, while the Apple path
 * credits the purse directly and remembers the transaction. Both add the bonus that presets gives
 * for the bundle id, and the same table fills the page of offers and the proposal for the call
 * box.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import { createOrder } from '../orders/order'
import { findWare } from '../prices/wares'
import { moveCoins } from '../wallet'

declare module '../engine/world' {
  interface World {
    /** Purchases at Apple that have been credited. */
    appleCredits: string[]
  }
}

/** Yuan, and coins on top. */
const presets: [yuan: number, bonus: number, hot?: 1][] = [
  [30, 0],
  [60, 2],
  [100, 5, 1],
  [200, 12],
  [300, 20],
  [500, 40, 1],
]
const idOf = (yuan: number) => `velqa.coins.${yuan}`
/** The one that is proposed, in the words of the call box. */
export const offer = { recharge: '充100', give: `送${presets.find(([yuan]) => yuan === 100)?.[1]}` }
/**
 * An id that matches no preset brings no bonus.
 */
const bonusOf = (id: unknown) => presets.find(([yuan]) => idOf(yuan) === id)?.[1] ?? 0

/** Coins for money. */
export const recharges: Subject = {
  paths: {
    'user/UserRecharge/getConfig': signedIn(({ fields }) => {
      const isApple = Number(fields.client_type) === 4
      const entries = presets.map(([price, bonus, hot = 0]) => {
        // Apple clients get the bonus as a number, others as a text that stays empty when there is
        // none, as for 30 yuan.
        const extra = isApple ? { give: bonus } : { give_text: bonus ? `${bonus}豆赠送` : '' }
        return [
          idOf(price),
          { price: String(price), ...extra, total: price + bonus, hot, active: price === 100 ? 1 : 0 },
        ]
      })
      return done({ velqadou: Object.fromEntries(entries) })
    }),
    'user/UserRecharge/create': signedIn(({ fields, me, world }) => {
      const yuan = Number(fields.recharge_price)
      const ware = findWare(world, 'C')
      if (!ware || !Number.isInteger(yuan) || yuan < 1 || yuan > 10_000) return refuse('请输入1-10000整数')
      const coins = yuan + bonusOf(fields.bundle_id)
      // The ware costs one yuan, so the count is the sum to pay, and coins carries the bonus on
      // top: 100 yuan give 105.
      return done({ order_id: createOrder(world, me, ware, { count: yuan, coupon_id: 0, coins }).order_id })
    }),
    'user/UserRecharge/apple': signedIn(({ fields }) =>
      presets.some(([yuan]) => idOf(yuan) === fields.bundle_id) ? done() : refuse('请选择充值金额'),
    ),
    'payment/Apple/recharge': signedIn(({ fields, me, world }) => {
      const id = String(fields.transaction_id)
      // The amount is the last part of the id, so velqa.coins.100 gives 100. Anything that is not
      // a number, or is 0, is refused below.
      const yuan = Number(String(fields.bundle_id).split('.').at(-1))
      if (!fields.receipt || !yuan) return refuse('凭证无效')
      // A transaction already in the list is answered with its own code and not credited again.
      if (world.appleCredits.includes(id)) return refuse('已到账', 403)
      world.appleCredits.push(id)
      moveCoins(world, me, yuan + bonusOf(fields.bundle_id), '充值', { why: 'recharge' })
      return done()
    }),
  },
  tables: () => ({ appleCredits: [] }),
  scenes: {
    /** Two pages of former ones; what came of them has been spent. */
    crowd({ people, book }) {
      // Counts down so that the oldest lines come first, from 300 days ago to 12.
      for (let month = 25; month > 0; month--) {
        const coins = presets[month % presets.length][0]
        const timestamp = nowInSeconds() - month * 12 * DAY_S
        const line = { owner: people[15].id, purse: 'coins' as const, timestamp }
        book.push({ ...line, amount: coins, why: 'recharge', title: '充值' })
        // Takes out exactly what the line before put in, so the history adds up to zero.
        book.push({ ...line, amount: -coins, why: 'minute', title: '语音通话' })
      }
    },
  },
}
