/*
 * Handles what passes between two people in a chat: gifts paid in coins, and coupons from
 * listeners. Both paths run through inChat, which supplies the partner along with me, and both
 * follow the same order: check the request, move the value, then add a message that shows it in
 * the conversation. A refusal returns before anything has been moved or written.
 */
import { addMessage, inChat } from '../chat/conversation'
import { kinds } from '../chat/message'
import { giveCoupon } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { earn, moveCoins } from '../wallet'

/**
 * Gives a lack of coins a code of its own, unlike the other refusals here, which pass only a text.
 */
const TOO_FEW_COINS = 402
/** Of the least price that a coupon is for. */
const MOST_SHARE = 0.4

/** In coins, under the names of their pictures. */
const gifts = [
  { id: 1, picture: 'tea', name: '一杯热茶', price: 6 },
  { id: 2, picture: 'lamp', name: '小夜灯', price: 9.9 },
  { id: 3, picture: 'moon', name: '晚安月亮', price: 18 },
  { id: 4, picture: 'flowers', name: '一束花', price: 28 },
  { id: 5, picture: 'umbrella', name: '一把伞', price: 38 },
  { id: 6, picture: 'cake', name: '小蛋糕', price: 66 },
  { id: 7, picture: 'bear', name: '抱抱熊', price: 99 },
  { id: 8, picture: 'stars', name: '一罐星星', price: 128 },
]
/**
 * Used for the gift list and for the card in the chat, so both show the same picture.
 */
const iconOf = ({ picture }: { picture: string }) => `/uploads/gift/${picture}.png`

/** What people give each other in a chat: thanks that cost coins, and a listener's coupons. */
export const giving: Subject = {
  paths: {
    'teacher/Gifts/getList': signedIn(() =>
      done(gifts.map((gift) => ({ ...gift, icon: iconOf(gift), is_select: gift.id === 1 ? 1 : 0 }))),
    ),
    'teacher/GiftsOrder/create': inChat((call) => {
      const { fields, me, partner, world } = call
      // The price comes from this list and not from the request, which only names the gift.
      const gift = gifts.find(({ id }) => id === Number(fields.gifts_id))
      if (!gift) return refuse('请选择礼物')
      if (!partner.identity_id) return refuse('只能给倾听师赠送礼物')
      // Must come before earn: a falsy result means the coins weren't taken, and the listener
      // would otherwise be credited for a gift nobody paid for.
      if (!moveCoins(world, me, -gift.price, `赠送${gift.name}`, { why: 'gift' }))
        return refuse('Velqa豆不足', TOO_FEW_COINS)
      earn(world, partner, gift.price, { why: 'gift', title: gift.name, from: me.id })
      // Sent as URI-encoded JSON, so whoever reads the message has to decode it before parsing.
      const card = { tip: `送给${partner.nickname}${gift.name}`, icon: iconOf(gift), number: 'x1' }
      addMessage(call, kinds.gift, encodeURIComponent(JSON.stringify(card)))
      return done()
    }),
    'coupon/CouponGive/create': inChat((call) => {
      const { fields, me, partner, world } = call
      // The opposite direction to a gift: the sender must have an identity_id and the partner must
      // have none.
      if (!me.identity_id || partner.identity_id) return refuse('只有倾听师可以赠送优惠券')
      // Missing fields become NaN, which fails every comparison. That is why the check below
      // states what must hold and negates the whole.
      const [price, min_price, hours] = [fields.price, fields.min_price, fields.hour].map(Number)
      const services = Array.isArray(fields.services_type) ? fields.services_type.map(Number) : []
      if (!(price >= 1 && min_price >= 15 && hours >= 1 && hours <= 72 && services.length))
        return refuse('优惠券信息有误')
      // For the lowest min_price, 15, the coupon may be worth up to 15 * 0.4 = 6.
      if (price > min_price * MOST_SHARE) return refuse('优惠券金额不可超过可使用金额的40%')
      const coupon = giveCoupon(world, me, partner, { price, min_price, hours, services })
      // The message carries just the coupon's id; the coupon has to exist first.
      addMessage(call, kinds.coupon, 'coupon', { related_id: coupon.id })
      return done({}, '赠送成功')
    }),
  },
}
