/*
 * Lets a signed-in person apply for an invoice over finished orders, and settles the application
 * once its review comes in. The client lists the orders that qualify, asks for their sum and sends
 * the ids to apply; each of these steps checks the orders afresh through canInvoice. Applying
 * flags the orders and stores an invoice with status 1, then hands it in under the owner's id. The
 * review either turns the status to 0 or removes the invoice and clears the flags, so is_invoiced
 * and world.invoices have to change together.
 */
import { pageOf } from '../engine/lists'
import { done, type Reach, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { type Order, toFen } from '../orders/order'
import { stateOf } from '../orders/record'
import { handIn, type Review } from '../reviews'
import { addTitle, type TitleText, titlePaths, writeTitle } from './titles'

declare module '../engine/world' {
  interface World {
    /** What has been applied for, the oldest first. */
    invoices: Invoice[]
  }
}

interface Invoice extends TitleText {
  owner: number
  orders: string[]
  remarks: string
  email: string
  /** Yuan. */
  price: string
  /** 0 issued, 1 applied for. One that was refused is gone. */
  status: 0 | 1
  /** Seconds since 1970. */
  updated_at: number
}

const COMPLETED = 4

/** Invoices for what people have bought, and whom they name. */
export const invoices: Subject = {
  paths: {
    ...titlePaths,
    'user/Invoice/getOrderList': signedIn(({ fields, me, world }) => {
      const found = Object.values(world.orders)
        .filter((order) => canInvoice(world, me, order))
        .sort((a, b) => b.created_at - a.created_at)
      const toEntry = ({ order_id, title, pay_price, created_at }: Order) => ({
        order_id,
        title,
        money: pay_price.toFixed(2),
        create_time: writeTime(created_at),
      })
      return done(pageOf(found, fields, toEntry))
    }),
    'user/Invoice/calcOrderPrice': signedIn((call) => done(sumOf(findOrders(call) ?? []))),
    'user/Invoice/getPageList': signedIn(({ fields, me, world }) => {
      // A missing or unreadable status turns into NaN and then 0, so the issued ones are listed by
      // default.
      const found = world.invoices
        .filter(({ owner, status }) => owner === me.id && status === (Number(fields.status) || 0))
        .sort((a, b) => b.updated_at - a.updated_at)
      return done(
        pageOf(found, fields, ({ name, price, updated_at }) => ({ name, price, update_time: writeTime(updated_at) })),
      )
    }),
    'user/Invoice/create': signedIn((call) => {
      const { fields, me, world } = call
      const orders = findOrders(call)
      // An order that does not qualify gives undefined and a request without ids gives an empty
      // list; both end here.
      if (!orders?.length) return refuse('所选订单不能开具发票，请重新选择')
      const title = writeTitle(fields)
      const email = String(fields.email ?? '')
      if (!title.name || !email) return refuse('请把开票信息填写完整')
      const remarks = String(fields.remarks ?? '')
      addInvoice(world, me, orders, { ...title, email, remarks, status: 1, updated_at: nowInSeconds() })
      handIn(world, 'invoice', me.id)
      return done({}, '提交成功')
    }),
  },
  reviews: { invoice: decide },
  // The titles are declared in titles.ts, but their table starts here with the invoices.
  tables: () => ({ invoices: [], invoiceTitles: [] }),
  // The orders of person 15 have to be in the world already, since the invoices are built from
  // them. Without any, both invoices would hold no orders and a price of 0.00.
  cast(world) {
    const me = world.people[15]
    const company = { name: '杭州晚风文化创意有限公司', taxpayer: '91330106MA2XK7Q15T' }
    const details = { address: '杭州市西湖区文三路15号', contact: '0571-88150015', deposit_bank: '', account: '' }
    const person = { name: '安然', taxpayer: '', address: '', contact: me.phone, deposit_bank: '', account: '' }
    addTitle(world, me, 0, { ...company, ...details }, true)
    addTitle(world, me, 0, { ...company, ...details, name: '上海小岛书店有限公司', taxpayer: '91310104MA1FR8K27B' })
    addTitle(world, me, 1, person, true)

    // Oldest first, so the company's invoice takes the three earliest orders and the personal one
    // the fourth. Each is dated nine days after the last order in it.
    const oldest = Object.values(world.orders)
      .filter((order) => canInvoice(world, me, order))
      .sort((a, b) => a.created_at - b.created_at)
    const to = { email: 'wanfeng@example.com', remarks: '', status: 0 } as const
    for (const [title, orders] of [
      [{ ...company, ...details }, oldest.slice(0, 3)],
      [person, oldest.slice(3, 4)],
    ] as const)
      addInvoice(world, me, orders, { ...title, ...to, updated_at: (orders.at(-1)?.created_at ?? 0) + 9 * DAY_S })
  },
}

/**
 * The one test behind listing, summing and applying. A flagged order fails it, which keeps an
 * order from being invoiced twice.
 */
const canInvoice = (world: World, me: Person, order: Order) =>
  order.by === me.id &&
  order.kind !== undefined &&
  order.pay_price > 0 &&
  !order.is_invoiced &&
  stateOf(world, order)[0] === COMPLETED

/** Nothing when one of them cannot be invoiced. */
function findOrders({ fields, me, world }: Signed) {
  // The Set drops repeated ids, so an order sent twice is summed once.
  const ids = Array.isArray(fields.order_id) ? [...new Set(fields.order_id.map(String))] : []
  // Object.hasOwn keeps an id such as "constructor" from finding something inherited in place of
  // an order.
  const found = ids.map((id) => (Object.hasOwn(world.orders, id) ? world.orders[id] : undefined))
  return found.every((order) => order && canInvoice(world, me, order)) ? (found as Order[]) : undefined
}

/**
 * Adds whole fen, because fractions of a yuan would gather rounding errors: 19.90 and 9.90 become
 * 1990 + 990 = 2980, written as 29.80.
 */
const sumOf = (orders: Order[]) => (orders.reduce((fen, { pay_price }) => fen + toFen(pay_price), 0) / 100).toFixed(2)

/**
 * What the caller supplies. The rest is derived in addInvoice from the person and the orders, so
 * the price agrees with the orders it is stored with.
 */
type Written = Omit<Invoice, 'owner' | 'orders' | 'price'>

/**
 * Does not test the orders itself: callers pass ones that have been through canInvoice.
 */
function addInvoice(world: World, { id }: Person, orders: Order[], written: Written) {
  for (const order of orders) order.is_invoiced = true
  world.invoices.push({ ...written, owner: id, orders: orders.map(({ order_id }) => order_id), price: sumOf(orders) })
}

/**
 * The review carries the owner's id and not an invoice's, so the earliest of theirs that is still
 * applied for gets decided. Without one nothing changes and no notice goes out.
 */
function decide(reach: Reach, { id, result, msg }: Review) {
  const { world } = reach
  const invoice = world.invoices.find(({ owner, status }) => owner === Number(id) && status === 1)
  if (!invoice) return
  const isIssued = result === 1
  if (isIssued) Object.assign(invoice, { status: 0, updated_at: nowInSeconds() })
  else {
    world.invoices = world.invoices.filter((one) => one !== invoice)
    // With the flag cleared the order passes canInvoice again and can go into a new application.
    for (const order of invoice.orders) world.orders[order].is_invoiced = false
  }
  notify(reach, invoice.owner, {
    kind: 'system',
    title: isIssued ? '发票已开具' : '发票申请未通过',
    text: isIssued ? `￥${invoice.price}的电子发票已发送到${invoice.email}。` : `您的发票申请未通过：${msg}`,
  })
}
