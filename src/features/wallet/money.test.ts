import { beforeEach, expect, test } from 'vitest'
import { ann, fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { useCoinBill } from './useCoinBill'
import { useIncome } from './useIncome'

const INCOME = 'user/Bill/getBillV2'
const WITHDRAWN = 'teacher/Withdraw/getPageList'
const COINS = 'user/Bill/getGoldPageList'

beforeEach(() => signIn(lea))

/** A service with so many gifts, all alike, the newest first. */
function openIncome(gifts: number) {
  const world = { gifts }
  const service = fakeService({
    [INCOME]({ fields: { page, limit } }) {
      const length = Math.min(limit, world.gifts - (page - 1) * limit)
      const list = Array.from({ length }, () => ({ name: '答谢收入', much: '+100.10', time: '2027-01-01 02:00' }))
      const income = (length * 100.1).toLocaleString('en', { minimumFractionDigits: 2 })
      return { data: { list, count: world.gifts, income, date: '近三个月' } }
    },
    [WITHDRAWN]: { data: { list: [], count: 0, amount: '600.00' } },
  })
  return openPageWith('pages/module_my/incomeDetails', useIncome).then((income) => ({ income, world, ...service }))
}

test('equal gifts are a line each; one that arrives meanwhile makes neither list nor total take others twice', async () => {
  const { income, world } = await openIncome(43)
  const { earnings } = income
  expect(earnings.total).toBe('')
  await earnings.list.refresh()
  expect([earnings.list.items.length, earnings.total, income.period]).toEqual([20, '2,002.00', '近三个月'])
  world.gifts++
  await earnings.list.more()
  expect([earnings.list.items.length, earnings.total]).toEqual([39, '3903.90'])
  await earnings.list.more()
  expect([earnings.list.items.length, earnings.total, earnings.list.state]).toEqual([43, '4304.30', 'end'])
})

test('a category counts once it is confirmed, and is sent with the withdrawals too', async () => {
  const { income, asked } = await openIncome(43)
  const { earnings, filter } = income
  await earnings.list.refresh()
  filter.layer = 'category'
  filter.chosen.product_cate = 2
  await earnings.list.more()
  await filter.search()
  expect(asked(INCOME).map(({ product_cate, page }) => [product_cate, page])).toEqual([
    ['', 1],
    ['', 2],
    [2, 1],
  ])
  income.place = 1
  await settled()
  expect([asked(WITHDRAWN), income.withdrawals.total]).toEqual([
    [{ product_cate: 2, start_time: '', end_time: '', limit: 20, page: 1, type: 2, cate: 0 }],
    '600.00',
  ])
})

test('a period that ends before it begins loses its beginning; once confirmed it stands above the list', async () => {
  const { income } = await openIncome(1)
  const { filter } = income
  const pick = (end: 'start_time' | 'end_time', date: string) => {
    filter.picking = end
    filter.pickDate(date)
  }
  filter.layer = 'dates'
  pick('start_time', '2026-12-05')
  pick('end_time', '2026-12-01')
  expect([told(), filter.chosen.start_time, filter.chosen.end_time]).toEqual([
    '开始时间不能大于结束时间',
    '',
    '2026-12-01',
  ])
  pick('start_time', '2026-11-30')
  await filter.search()
  expect([filter.layer, income.period]).toEqual([undefined, '2026-11-30到2026-12-01'])
})

test('users come for what went out; a page that did not come is asked for again; signed out there is nothing', async () => {
  signIn(ann)
  const { answers, asked } = fakeService({ [COINS]: { code: 0 } })
  const bill = await openPageWith('pages/module_my/bill', useCoinBill)
  expect(bill.place.value).toBe(1)
  const [, out] = bill.lists
  await out.refresh()
  expect(out.state).toBe('failed')
  answers[COINS] = { data: { list: [{ name: '语音通话', much: -2, gold: 98 }] } }
  await out.more()
  expect([out.state, out.items[0].much, asked(COINS).map(({ type, page }) => [type, page])]).toEqual([
    'end',
    '-2',
    [
      ['0', 1],
      ['0', 1],
    ],
  ])
  answers[COINS] = { data: {} }
  await out.refresh()
  expect([out.items, out.state]).toEqual([[], 'end'])
  $user.token = ''
  await out.refresh()
  expect([out.items, out.state, asked(COINS).length]).toEqual([[], 'end', 3])
})
