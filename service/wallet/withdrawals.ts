import { pageOf } from '../engine/lists'
import { done, forListeners, type Reach, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { handIn, type Review } from '../reviews'
import { balanceOf, moveIncome, toCents } from './book'

declare module '../engine/world' {
  interface World {
    /** Oldest first. */
    withdrawals: Withdrawal[]
  }
  interface Person {
    /** Where a listener's withdrawals go. */
    bankAccount?: BankAccount
  }
}

interface BankAccount {
  name: string
  bank: string
  whereltls: string
  iccid: string
  id_card: string
  /** 0 in review, 1 accepted, 2 rejected. */
  status: 0 | 1 | 2
  missreason: string
}

interface Withdrawal {
  owner: number
  amount: number
  iccid: string
  /** Seconds since 1970. */
  timestamp: number
  status: 0 | 1 | 2
}

const LEAST = 100
const TAX = 0.03
const states = ['审核中', '提现成功', '已驳回，金额已退回余额']

const taxOf = (amount: number) => toCents(amount * TAX)

/** A listener's bank account, and the money that goes there. */
export const withdrawals: Required<Pick<Subject, 'paths' | 'reviews'>> = {
  paths: {
    'teacher/Settlement/index': signedIn(({ me }) => done(me.bankAccount ? { find: me.bankAccount } : {})),
    'teacher/Settlement/create': forListeners(({ fields, me, world }) => {
      const [name, bank, whereltls, iccid, id_card] = ['name', 'bank', 'whereltls', 'iccid', 'id_card'].map((field) =>
        keepText(String(fields[field] ?? '').trim()),
      )
      if (!(name && bank && whereltls && id_card)) return refuse('请填写完整的账户信息')
      if (!/^\d{12,19}$/.test(iccid)) return refuse('银行卡号有误')
      if (me.bankAccount?.status !== 0) handIn(world, 'settlement', me.id)
      me.bankAccount = { name, bank, whereltls, iccid, id_card, status: 0, missreason: '' }
      return done({}, '提交成功，请等待审核')
    }),
    'teacher/Settlement/withdraw': forListeners(({ me, world }) =>
      done({
        ...(me.bankAccount && { card: me.bankAccount }),
        isY: me.bankAccount ? 'yes' : 'no',
        money: balanceOf(world, me).free.toFixed(2),
        tips: [
          '1、每月1～5日可申请提现，其余时间的收入将顺延至次月',
          `2、单笔提现金额不低于${LEAST}元，且须为整数；全部提现时不受整数限制`,
          '3、审核通过后1～3个工作日内到账，节假日顺延',
        ],
        tip: { one: '每月1～5日', two: `${TAX * 100}%`, three: '1～3个工作日' },
      }),
    ),
    'teacher/Withdraw/calcTax': signedIn(({ fields }) => {
      const amount = Math.max(0, Number(fields.amount) || 0)
      return done({ tax: taxOf(amount).toFixed(2), tax_amount: toCents(amount - taxOf(amount)).toFixed(2) })
    }),
    'teacher/Withdraw/applyV2': forListeners(({ fields, me, world }) => {
      const amount = Number(fields.amount)
      const { free } = balanceOf(world, me)
      if (me.bankAccount?.status !== 1) return refuse('提现账户未通过审核')
      if (!(amount >= LEAST)) return refuse(`提现金额不能低于${LEAST}元`)
      if (amount > free) return refuse('提现金额不能大于可提现余额')
      if (!Number.isInteger(amount) && amount !== free) return refuse('提现金额须为整数')
      withdraw(world, me, amount)
      handIn(world, 'withdrawal', me.id)
      return done()
    }),
    'teacher/Withdraw/getPageList': signedIn(({ fields, me, world }) => {
      const all = world.withdrawals.filter(({ owner }) => owner === me.id)
      const page = pageOf(all.toReversed(), fields, ({ amount, iccid, timestamp, status }) => ({
        amount: amount.toFixed(2),
        iccid,
        create_time: writeTime(timestamp),
        status_text: states[status],
      }))
      const paid = all.filter(({ status }) => status !== 2).reduce((sum, { amount }) => sum + amount, 0)
      return done({ ...page, amount: toCents(paid).toFixed(2) })
    }),
  },
  reviews: {
    settlement(reach, review) {
      const account = reach.world.people[Number(review.id)].bankAccount
      if (account) Object.assign(account, { status: review.result, missreason: review.msg })
      tell(reach, review, '提现账户')
    },
    withdrawal(reach, review) {
      const { people, withdrawals } = reach.world
      const waiting = withdrawals.find(({ owner, status }) => owner === Number(review.id) && !status)
      if (!waiting || !review.result) return
      waiting.status = review.result
      const line = { why: 'withdrawal', title: '提现退回' } as const
      if (review.result === 2) moveIncome(reach.world, people[waiting.owner], waiting.amount, line)
      tell(reach, review, `￥${waiting.amount}的提现申请`)
    },
  },
}

function withdraw(world: World, me: Person, amount: number, past: Partial<Withdrawal> = {}) {
  const timestamp = past.timestamp ?? nowInSeconds()
  const iccid = me.bankAccount?.iccid ?? ''
  world.withdrawals.push({ owner: me.id, amount, iccid, timestamp, status: 0, ...past })
  moveIncome(world, me, -amount, { why: 'withdrawal', title: '提现', timestamp })
}

function tell(reach: Reach, { id, result, msg }: Review, what: string) {
  const text = result === 1 ? `您的${what}已通过审核` : `您的${what}未通过审核：${msg}`
  notify(reach, Number(id), { kind: 'system', title: '审核结果', text })
}

const account = {
  bank: '招商银行',
  whereltls: '杭州文三路支行',
  iccid: '6214830000000270',
  id_card: '330100199003070028',
  missreason: '',
}

export function addAccounts(world: World) {
  const { people } = world
  people[27].bankAccount = { ...account, name: '林知夏', status: 1 }
  people[2001].bankAccount = { ...account, name: '沈静', iccid: '6214830000002001', status: 1 }
  people[29].bankAccount = { ...account, name: '许清和', iccid: '6214830000000290', status: 0 }
  people[28].bankAccount = {
    ...account,
    name: '陈一诺',
    iccid: '6214830000000280',
    status: 2,
    missreason: '开户支行与银行卡不符',
  }
  handIn(world, 'settlement', 29)
  for (const [days, amount] of [
    [58, 400],
    [27, 600],
  ])
    withdraw(world, people[27], amount, { timestamp: nowInSeconds() - days * DAY_S, status: 1 })
}
