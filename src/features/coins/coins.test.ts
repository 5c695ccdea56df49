import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { comeBack } from '@/features/payment/lateResults'
import { beginAnew } from '@/features/payment/testing'
import { app } from '@/platform/app'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { applePurchases, type Transaction } from '@/platform/vendors/applePurchases'
import { appPayment } from '@/platform/vendors/appPayment'
import { restore } from './applePurchases'
import { useAppleRecharge } from './useAppleRecharge'
import { tidyAmount, useRecharge } from './useRecharge'

const CONFIG = 'user/UserRecharge/getConfig'
const CREATE = 'user/UserRecharge/create'
const REPORT = 'payment/Apple/recharge'
const RECORDS = 'user/Bill/getGoldPageList'
const velqadou = {
  small: { price: '30' },
  large: { price: 100, give_text: '10豆赠送', give: 10, active: 1 },
}

const bought = (id: string, transactionState: Transaction['transactionState'] = 'purchased'): Transaction => ({
  transactionState,
  payment: { productid: 'large' },
  transactionReceipt: 'receipt',
  transactionIdentifier: id,
})

test.each([['', '', '0', '1', '1.', '12.5', '-5', '300'].map((text) => [text, tidyAmount(text)])])(
  'an own amount is whole, and at least one',
  (...cases) => {
    expect(cases.map(([, tidy]) => tidy)).toEqual(['', '', '1', '1', '1', '125', '1', '300'])
  },
)

test('a proposed amount is ordered with its bonus, an own one without; a double tap pays once', async () => {
  signIn()
  app.platform = 'android'
  const pay = vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  const { asked } = fakeService({
    [CONFIG]: { data: { velqadou } },
    [CREATE]: { data: { order_id: 'R1' } },
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'prepared' } },
  })
  const done = vi.fn()
  const recharge = await openPageWith('pages/module_my/skype', () => useRecharge(done))
  await settled()
  expect([recharge.total, recharge.methods.map(({ type }) => type)]).toEqual(['100', ['wechat_app', 'alipay_app']])

  await Promise.all([recharge.submit(), recharge.submit()])
  expect(asked(CREATE)).toEqual([expect.objectContaining({ recharge_price: 100, price: 110, bundle_id: 'large' })])
  expect([pay.mock.calls, done.mock.calls.length]).toEqual([[['wxpay', 'prepared']], 1])

  recharge.own = '45'
  await recharge.submit()
  expect(asked(CREATE)[1]).toMatchObject({ recharge_price: '45', price: '45', bundle_id: '' })
})

test('after a payment that was given up, the next tap pays the same amount', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const { asked } = fakeService({
    [CONFIG]: { data: { velqadou } },
    [CREATE]: { data: { order_id: 'R1' } },
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'prepared' } },
  })
  const recharge = await openPageWith('pages/module_my/skype', () => useRecharge(vi.fn()))
  await settled()
  const comeBack = async () => {
    await recharge.submit()
    await recharge.load()
    return recharge.total
  }
  recharge.choose(recharge.amounts[0])
  expect(await comeBack()).toBe('30')
  recharge.own = '45'
  expect(await comeBack()).toBe('45')
  expect(asked(CREATE).map(({ recharge_price }) => recharge_price)).toEqual([30, '45'])

  // Behind a provider's page the app begins anew.
  recharge.choose(recharge.amounts[0])
  await recharge.submit()
  beginAnew()
  const again = await openPageWith('pages/module_my/skype', () => useRecharge(vi.fn()))
  await settled()
  expect([again.total, again.chosen?.id]).toEqual(['30', recharge.amounts[0].id])
})

test('who buys coins goes on once they are there', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  const { asked } = fakeService({
    [CONFIG]: { data: { velqadou } },
    [CREATE]: { data: { order_id: 'R1' } },
    [RECORDS]: () => ({ data: { list: isThere() ? [{ much: '+110' }] : [] } }),
    'user/Bill/purse': () => ({ data: { money: isThere() ? 115 : 5 } }),
  })
  const isThere = () => asked(RECORDS).length > 2
  const seen: unknown[] = []
  const recharge = await openPageWith('pages/module_my/skype', () => useRecharge(() => seen.push($store.wallet.money)))
  await settled()
  await recharge.submit()
  expect(seen).toEqual([115])
})

test('a recharge of which WeChat tells nothing is found, although the records were lost before it', async () => {
  signIn()
  app.platform = 'android'
  const list: object[] = []
  vi.spyOn(appPayment, 'pay').mockImplementation(async () => void list.push({ much: '+110' }))
  const { asked } = fakeService({
    [CONFIG]: { data: { velqadou } },
    [CREATE]: { data: { order_id: 'R1' } },
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'prepared' } },
    [RECORDS]: () =>
      asked(RECORDS).length > 1 ? { data: list.length ? { list } : {} } : new Response(null, { status: 502 }),
  })
  const recharge = await openPageWith('pages/module_my/skype', () => useRecharge(vi.fn()))
  await settled()
  await recharge.submit()
  expect(told()).toBe('支付成功!')
})

test('back from a provider’s page the records tell whether coins were bought, whatever else moves the balance', async () => {
  signIn()
  const former = { much: '+100', gold: '105', time: '10:00' }
  const list = [{ much: '+100', gold: '190', time: '10:05' }, former]
  const { answers, asked } = fakeService({
    [RECORDS]: () => new Response(null, { status: 502 }),
    'order/Orders/getDetails': { code: 0 },
  })
  vi.useFakeTimers()
  const back = async (ms: number) => {
    storage.setTogether({
      ...{ window_paying: 'R1', czhi_type: 2 },
      recharge_expected: { fen: [10_000], last: Object.values(former).join(' ') },
    })
    comeBack()
    await settled(ms)
    return told()
  }
  expect(await back(6500)).toBeUndefined()
  answers[RECORDS] = () => ({ data: { list } })
  await settled(3000)
  expect(told()).toBe('支付成功!')
  list[0].much = '+50'
  expect([await back(4000), asked('order/Orders/getDetails')]).toEqual(['未完成支付', []])
})

test('coins that come from elsewhere after a cancelled recharge are not taken for it', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const list: object[] = []
  fakeService({
    [CONFIG]: { data: { velqadou } },
    [CREATE]: { data: { order_id: 'R1' } },
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'prepared' } },
    [RECORDS]: () => ({ data: { list } }),
  })
  const done = vi.fn()
  const recharge = await openPageWith('pages/module_my/skype', () => useRecharge(done))
  await settled()
  await recharge.submit()
  expect(told()).toBe('支付失败!')
  await pages.back()
  list.push({ much: '+500' })
  const again = await openPageWith('pages/module_my/skype', () => useRecharge(done))
  await settled()
  expect([again.stage, done.mock.calls]).toEqual(['ready', []])
})

test('a purchase that the service does not take is kept, told, and credited once when the app comes back', async () => {
  signIn()
  app.platform = 'ios'
  const kept = [bought('stuck'), bought('new')]
  vi.spyOn(applePurchases, 'init').mockResolvedValue()
  vi.spyOn(applePurchases, 'getProduct').mockResolvedValue()
  vi.spyOn(applePurchases, 'requestPayment').mockResolvedValue(kept[1])
  vi.spyOn(applePurchases, 'restoreCompletedTransactions').mockImplementation(async () => [...kept])
  vi.spyOn(applePurchases, 'finishTransaction').mockImplementation(
    async (one) => void kept.splice(kept.indexOf(one), 1),
  )
  const { answers, asked } = fakeService({ [CONFIG]: { data: { velqadou } }, [REPORT]: { code: 0, msg: '稍后再试' } })
  const done = vi.fn()
  const recharge = await openPageWith('pages/module_my/skype', () => useAppleRecharge(done))
  await settled()

  await recharge.submit()
  expect(dialog.value).toMatchObject({ content: expect.stringContaining('请不要重复购买') })
  expect([kept.length, done.mock.calls.length]).toEqual([2, 0])
  dismissDialog()

  $user.debug = true
  const before = asked(REPORT).length
  answers[REPORT] = ({ fields }) => (fields.transaction_id === 'stuck' ? { code: 0 } : { code: 1 })
  await Promise.all([restore(), restore()])
  expect(asked(REPORT).slice(before)).toEqual(
    ['stuck', 'new'].map((transaction_id) => ({ bundle_id: 'large', receipt: 'receipt', transaction_id })),
  )
  expect(kept.map((one) => one.transactionIdentifier)).toEqual(['stuck'])
  const logged = JSON.stringify(asked('system/FrontLog/create'))
  expect([logged.includes('"new"'), logged.includes('receipt')]).toEqual([true, false])

  $user.userinfo = {}
  await restore()
  expect(asked(REPORT)).toHaveLength(before + 2)
})
