import { pageOf } from '../engine/lists'
import { concerning, done, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { thankInviter } from '../invitations'
import { COMPLETION, markAnswered, notify, ORDERS } from '../notices/notice'
import { settle } from '../wallet'
import type { Order } from './order'
import { asDetails, asEntry, members, stateOf } from './record'

const PAGE_LENGTH = 20
const REOPENED_DAYS = 30

/** By the tab's key. */
const tabs: [name: string, holds: (code: number, order: Order) => boolean][] = [
  ['全部', () => true],
  ['待付款', (code) => code === 1],
  ['服务中', (code) => code === 2 || code === 3],
  ['已完成', (code) => code === 4 || code === 5],
  ['退款', (_, { refund }) => refund !== undefined],
]

/** For an order that the person has bought or serves. */
const onOrder = concerning(({ fields, me, world }) => findOrder(world, me, fields.order_id), '订单不存在')

/** What people see of their orders, and do about them once they exist. */
export const afterwards: Required<Pick<Subject, 'paths'>> = {
  paths: {
    'order/Orders/getListTab': signedIn(() => done(tabs.map(([name], key) => ({ key, name })))),
    'order/Orders/getPageList': signedIn(({ fields, me, world }) => {
      const holds = tabs[Number(fields.tab) || 0]?.[1] ?? tabs[0][1]
      const word = String(fields.keyword ?? '').trim()
      const found = ordersOf(world, me).filter(
        (order) => holds(stateOf(world, order)[0], order) && isAbout(world, order, me, word),
      )
      return done(pageOf(found, { limit: PAGE_LENGTH, ...fields }, (order) => asEntry(world, order, me)))
    }),
    'order/Orders/getDetails': onOrder(({ fields, me, world }, order) => {
      const kind = order.kind ?? 1
      // Whoever names no kind asks for a listener's service.
      if (kind !== (Number(fields.type) || 1)) return refuse('订单不存在')
      const details = asDetails(world, order, me)
      return done({ [members[kind]]: kind === 1 ? { order: details } : details })
    }),
    /** With numbers of its own: 2 paid, 1 failed, 0 neither. */
    'order/Orders/detail': onOrder((_, { pay_status }) => done({ pay_status: [1, 2, 0][pay_status] })),
    'order/Orders/delete': onOrder(({ me, world }, order) => {
      if ([2, 7].includes(stateOf(world, order)[0]) && (order.kind ?? 1) === 1) return refuse('正在服务中，不可删除')
      order.deleted_by = [...(order.deleted_by ?? []), me.id]
      return done()
    }),
    'order/Order/cancel': onOrder(({ me }, order) => {
      if (order.by !== me.id) return refuse('订单不存在')
      if (order.pay_status === 1) return refuse('订单已支付，不能取消')
      order.is_closed = true
      return done()
    }),

    'order/Order/applyComplete': onOrder((call, order) => {
      const { me, world } = call
      if (order.listener !== me.id || !canComplete(world, order)) return refuse('该订单不能申请完成')
      if (order.has_asked_completion) return refuse('已申请，请等待倾诉者确认')
      order.has_asked_completion = true
      notify(call, order.by, completionOf(world, order))
      return done()
    }),
    'order/Order/applyCompleteUpdate': signedIn((call) => {
      const { fields, me, world } = call
      const order = findOrder(world, me, fields.user_content?.order_id)
      if (order?.by !== me.id || !order.has_asked_completion || !canComplete(world, order))
        return refuse('该申请已处理')
      if (fields.staus === 'T') return complete(call, order)
      order.has_asked_completion = false
      markAnswered(world, order.order_id, COMPLETION, 2)
      return done()
    }),
    'order/Order/complete': onOrder((call, order) =>
      order.by === call.me.id && canComplete(call.world, order) ? complete(call, order) : refuse('该订单不能确认完成'),
    ),

    'order/Order/reopen': onOrder(({ fields, me, world }, order) => {
      const minutes = Number(fields.reopen_minute)
      if (order.listener !== me.id || stateOf(world, order)[0] !== 4 || order.is_reopened)
        return refuse('该订单已恢复过，每个订单只有一次恢复机会')
      if (!(minutes >= 1 && minutes <= order.minutes)) return refuse(`恢复时长须在1~${order.minutes}分钟之间`)
      Object.assign(order, { is_completed: false, is_reopened: true, has_asked_completion: false })
      Object.assign(order, { minutes, days: REOPENED_DAYS, paid_at: nowInSeconds() })
      return done()
    }),
  },
}

export function findOrder({ orders }: World, me: Person, id: unknown): Order | undefined {
  const order = Object.hasOwn(orders, String(id)) ? orders[String(id)] : undefined
  return order?.by === me.id || order?.listener === me.id ? order : undefined
}

/** The latest first. Listeners see what has been paid; a call that is paid by the minute is there once it was made. */
const ordersOf = (world: World, me: Person) =>
  Object.values(world.orders)
    .filter((order) => order.kind && (!order.minute_price || order.used))
    .filter((order) => order.by === me.id || (order.listener === me.id && order.pay_status === 1))
    .filter(({ deleted_by }) => !deleted_by?.includes(me.id))
    .sort((a, b) => b.created_at - a.created_at)

function isAbout(world: World, { order_id, by, listener, title }: Order, me: Person, word: string) {
  const partner = world.people[by === me.id ? listener : by]
  return [order_id, partner?.nickname ?? '', title].some((text) => text.includes(word))
}

/** What the buyer reads when the listener holds an order for complete, and answers. */
export const completionOf = ({ people }: World, { order_id, listener, title }: Order) => ({
  kind: 'order' as const,
  title: '订单完成确认',
  text: `${people[listener].nickname}申请完成“${title}”，请确认服务是否已经完成。`,
  message_type: COMPLETION,
  send_user_id: listener,
  user_content: { order_id },
})

const canComplete = (world: World, order: Order) => [2, 3, 5].includes(stateOf(world, order)[0])

function complete(call: Signed, order: Order) {
  order.is_completed = true
  settle(call.world, order.order_id)
  thankInviter(call.world, call.world.people[order.by])
  markAnswered(call.world, order.order_id, COMPLETION, 1)
  notify(call, order.listener, {
    kind: 'order',
    title: '订单已完成',
    text: `${call.me.nickname}已确认完成“${order.title}”，收益已结算。`,
    message_type: ORDERS,
  })
  return done()
}
