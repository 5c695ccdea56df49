import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import type { Shelf } from '../prices/goods'
import { findWare, type WareCode } from '../prices/wares'
import { handIn } from '../reviews'

declare module '../engine/world' {
  interface World {
    /** What listeners have paid to open packages, and whether they get it back. */
    deposits: Deposit[]
  }
}

interface Deposit {
  id: number
  owner: number
  /** 1 packages, 2 numerology. */
  type: 1 | 2
  title: string
  /** Yuan. */
  money: number
  /** What it was paid for: it can be refunded once these packages are not on sale. */
  shelf: Shelf
  /** Oldest first. */
  refunds: { asked_at: number; contact: string; reason: string; status: 0 | 1 | 2 }[]
}

const depositCodes: WareCode[] = ['ALLTC', 'WZTC', 'THTC', 'MLFW', 'WZML', 'THML']
const states = ['审核中', '已退款', '已驳回']
const REFUND_NOTICE = '保证金退款通知'

/** Deposits for packages, and their way back. */
export const deposits: Subject = {
  paths: {
    'teacher/Setup/packagePayPrice': signedIn(({ world }) =>
      done(depositCodes.map((type) => ({ type, price: findWare(world, type)?.price }))),
    ),
    'teacher/Setup/pageRefundData': signedIn(({ fields, me, world }) => {
      const type = Number(fields.type) === 1 ? 1 : 2
      const item = refundable(world, me)
        .filter((deposit) => deposit.type === type)
        .map(({ id, title }) => ({ sid: String(id), title }))
      return done({ item })
    }),
    'teacher/Setup/refund': signedIn(({ fields, me, world }) => {
      const ids = [fields.order_id, fields.order_id2].filter(Boolean).map(Number)
      const wanted = refundable(world, me).filter(({ id }) => ids.includes(id))
      if (!wanted.length || wanted.length < new Set(ids).size) return refuse('该保证金不能申请退款')
      const [contact, reason] = [keepText(fields.contact ?? ''), keepText(fields.backreason ?? '')]
      if (!contact || !reason) return refuse('请填写联系方式和退款原因')
      for (const deposit of wanted) {
        deposit.refunds.push({ asked_at: nowInSeconds(), contact, reason, status: 0 })
        handIn(world, 'deposit', me.id)
      }
      return done()
    }),
    'teacher/Setup/listtk': signedIn(({ me, world }) =>
      done(
        world.deposits
          .filter(({ owner }) => owner === me.id)
          .flatMap(({ title, money, refunds }) => refunds.map((refund) => ({ title, money, refund })))
          .sort((a, b) => b.refund.asked_at - a.refund.asked_at)
          .map(({ title, money, refund }) => ({
            backprojectname: title,
            money: money.toFixed(2),
            createtime: writeTime(refund.asked_at),
            statusname: states[refund.status],
            status: refund.status,
          })),
      ),
    ),
  },
  tables: () => ({ deposits: [] }),
  cast(world) {
    const { deposits, people } = world
    const add = (id: number, code: WareCode, shelf: Shelf, more: Partial<Deposit> = {}) => {
      const { name: title = '', price: money = 0 } = findWare(world, code) ?? {}
      deposits.push({ id, owner: 2002, type: 1, title, money, shelf, refunds: [], ...more })
    }
    const refund = {
      asked_at: nowInSeconds() - 40 * DAY_S,
      contact: '13800002002',
      reason: '暂停接单',
      status: 1,
    } as const
    add(1, 'WZTC', 'text')
    add(2, 'THTC', 'voice')
    add(3, 'WZML', 'numerology', { type: 2, refunds: [refund] })
    add(4, 'WZTC', 'text', { owner: 27 })
    add(5, 'THTC', 'voice', { owner: 27 })
    people[2002].shelves = { text: false, voice: false }
  },
  reviews: {
    deposit(reach, { id, result, msg }) {
      const [waiting] = reach.world.deposits
        .filter(({ owner }) => owner === Number(id))
        .flatMap((deposit) => deposit.refunds.filter(({ status }) => !status).map((refund) => ({ deposit, refund })))
        .sort((a, b) => a.refund.asked_at - b.refund.asked_at)
      if (!waiting || !result) return
      waiting.refund.status = result
      const { title, money, owner, shelf } = waiting.deposit
      // Who wants to sell them again opens them anew.
      if (result === 1) delete reach.world.people[owner].shelves?.[shelf]
      const text = result === 1 ? `“${title}”￥${money}已退回` : `“${title}”的退款未通过：${msg}`
      notify(reach, owner, { kind: 'system', title: REFUND_NOTICE, text })
    },
  },
}

/** What is being refunded is not offered again; what was refused is. */
export const refundable = ({ deposits }: World, me: Person) =>
  deposits.filter(
    ({ owner, shelf, refunds }) =>
      owner === me.id && !me.shelves?.[shelf] && refunds.every(({ status }) => status === 2),
  )
