import { beforeEach, expect, test } from 'vitest'
import { $store } from '@/common/store'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { periods, useFigures } from './useFigures'
import { useWallet } from './useWallet'

const OWNER = 'user/User/getV3UserInfo'
const PURSE = 'user/Bill/purse'
const FIGURES = 'user/User/getOperatings'

beforeEach(() => signIn(lea))
const openWallet = () => openPageWith('pages/module_my/wallet', useWallet)

test.each([
  ['a user', { identity_id: 0, shop: [] }, undefined],
  ['a listener', { identity_id: 1, shop: [] }, 'listener'],
  ['a listener whose record names no store', { identity_id: 2 }, 'listener'],
  ['who runs a store', { identity_id: 1, shop: { is_administrator: 1, balance: '3.50' } }, 'store'],
  ['who works in a store', { identity_id: 1, shop: { is_administrator: '0' } }, undefined],
])('%s sees their own earnings and no others', async (_, user, earner) => {
  fakeService({ [OWNER]: { data: { user: { id: lea.id, ...user } } }, [PURSE]: { data: { money: 5 } } })
  const wallet = await openWallet()
  await settled()
  expect([wallet.state, wallet.earner]).toEqual(['ready', earner])
  $store.hide_payment_ios = true
  expect(wallet.earner).toBeUndefined()
  $store.hide_payment_ios = false
})

test('the wallet is there without its owner’s record, and each that failed can be asked for again', async () => {
  const { answers } = fakeService({ [OWNER]: { code: 0 }, [PURSE]: { code: 0 } })
  const wallet = await openWallet()
  await settled()
  expect([wallet.state, wallet.earner]).toEqual(['failed', 'unknown'])
  answers[PURSE] = { data: { money: 5, incomeBalance: '12.30' } }
  answers[OWNER] = { data: { user: { id: lea.id, identity_id: 1, shop: [] } } }
  await Promise.all([wallet.load(), wallet.readOwner()])
  expect([wallet.state, wallet.earner, $store.wallet.incomeBalance]).toEqual(['ready', 'listener', '12.30'])
})

test('the newest balance stays, whichever page has asked for it', async () => {
  const answer: ((money: number) => void)[] = []
  fakeService({ [PURSE]: () => new Promise((done) => answer.push((money) => done({ data: { money } }))) })
  const asking = [$store.getWallet(), $store.getWallet()]
  await settled()
  for (const place of [1, 0]) {
    answer[place](place)
    await asking[place]
  }
  expect($store.wallet.money).toBe(1)
})

test('figures belong to the chosen period, which stays: the latest tap counts, and a show reads them again', async () => {
  const answer: ((money: string) => void)[] = []
  const { asked } = fakeService({
    [FIGURES]: () => new Promise((done) => answer.push((money) => done({ data: { money } }))),
  })
  const page = await openPageWith('pages/module_my/wallet', useFigures)
  const [today, month] = periods
  await settled()
  answer[0]('8.00')
  await settled()
  page.choose(month)
  expect(page.figures).toBeUndefined()
  page.choose(today)
  page.choose(month)
  await settled()
  for (const place of [3, 2, 1]) answer[place](`${place}.00`)
  await settled()
  expect([page.period.name, page.figures?.money]).toEqual(['本月', '3.00'])

  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect([page.figures?.money, asked(FIGURES).map(({ type }) => type)]).toEqual(['3.00', [1, 2, 1, 2, 2]])
})
