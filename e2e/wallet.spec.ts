import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, chatOf, expectPage, lookAway, push, said } from './steps'

const WALLET = 'pages/module_my/wallet'
const WITHDRAW = 'pages/module_my/withdraw'
const ORDERS = 'pages/module_my/order'

/** What can be withdrawn and what waits, in fen, as the wallet says when it is seen again. */
async function balance(page: Page) {
  await lookAway(page)
  const text = await page.getByText('可提现：').locator('..').textContent()
  return [...(text ?? '').matchAll(/(\d+)\.(\d\d)元/g)].map(([, yuan, fen]) => Number(yuan + fen))
}

test('a gift can be withdrawn at once, an order once it is confirmed; a double tap withdraws once', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 27, path: WALLET })
  const [free, waiting] = await balance(listener)
  const user = await open({ user: 15, path: chatOf(15, 27) })
  await button(user, '赏').tap()
  await button(user, '答谢').tap()
  await expect.poll(async () => (await said(user)).at(-1)).toBe('我: 送给林知夏一杯热茶 x1')
  await expect.poll(() => balance(listener)).toEqual([free + 563, waiting])

  await push(user, 'pages/module_utterance/payService?service_id=2701&fid=27&mark_id=903')
  await user.getByText('Velqa豆').last().tap()
  await button(user, '确认支付').tap()
  await user.getByRole('button', { name: '完成', exact: true }).tap()
  await expect.poll(() => balance(listener)).toEqual([free + 563, waiting + 2345])
  await push(user, ORDERS)
  const order = user.getByRole('article').filter({ hasText: '林知夏' }).first()
  await order.getByRole('button', { name: '确认完成' }).tap()
  await button(user, '确定').tap()
  await expect.poll(() => balance(listener)).toEqual([free + 2908, waiting])

  await listener.getByRole('button', { name: '申请结算' }).tap()
  await listener.getByLabel('提现金额').fill('300')
  for (const text of ['￥9.00', '3%', '￥291.00']) await expect(listener.getByText(text, { exact: true })).toBeVisible()
  await listener.getByText('我已阅读并同意').tap()
  await button(listener, '每月提现时间为1～5日，确认提现').dblclick()
  await expect(listener.getByText('提交成功')).toBeVisible()
  await expectPage(listener, WALLET)
  await expect.poll(() => balance(listener)).toEqual([free + 2908 - 30_000, waiting])
  expect(await service.asked('Withdraw/applyV2')).toEqual([{ all: ((free + 2908) / 100).toFixed(2), amount: '300' }])

  await listener.getByRole('button', { name: '收入明细' }).tap()
  await listener.getByRole('tab', { name: '提现记录' }).tap()
  await expect(listener.getByText('￥300.00')).toBeVisible()
  await expect(listener.getByText('审核中')).toHaveCount(1)
})

test('a withdrawal whose answer is lost is one record, and the listener is told', async ({ open, service }) => {
  const page = await open({ user: 2001, path: WITHDRAW })
  const before = (await service.look('withdrawals')).length
  await button(page, '全部').tap()
  await page.getByText('我已阅读并同意').tap()
  await service.control('reply', { path: 'Withdraw/applyV2', cut: true, acts: true })
  await button(page, '每月提现时间为1～5日，确认提现').tap()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '申请结算' })).toHaveCount(0)
  expect(await service.look('withdrawals')).toHaveLength(before + 1)
})

test('everybody sees their own wallet: a user, a listener, who runs a store, and where payments are hidden', async ({
  open,
  service,
}) => {
  const expectCards = async (user: number, cards: string[], as: 'android' | 'ios' = 'android') => {
    const page = await open({ user, as, path: WALLET })
    await expect(page.locator('h2, nav button')).toHaveText(cards)
  }
  const coins = ['充值余额（Velqa豆）', '账单']
  await expectCards(15, coins)
  await expectCards(27, [...coins, '收入余额（元）', '提现账户', '收入明细'])
  await expectCards(32, [...coins, '门店收入余额（元）', '收入明细'])
  await service.control('switches', { hide_payment_ios: true })
  await expectCards(27, coins.slice(0, 1), 'ios')
})

test('without an accepted bank account nobody withdraws: the page says why, and leads on or back', async ({
  open,
  service,
}) => {
  const none = await open({ user: 2002, path: WALLET })
  await push(none, WITHDRAW)
  await expect(none.getByRole('alertdialog')).toContainText('您还未设置收益结算方式')
  await button(none, '下次设置').dblclick()
  await expectPage(none, WALLET)

  const waiting = await open({ user: 29, path: WITHDRAW })
  await expect(waiting.getByRole('alertdialog')).toContainText('还在审核当中')
  await service.control('review', { kind: 'settlement', id: 29, result: 1 })
  await button(waiting, '联系客服').tap()
  await expectPage(waiting, 'pages/module_home/contact')
  await waiting.goBack()
  await expect(waiting.getByRole('alertdialog')).toHaveCount(0)

  const rejected = await open({ user: 28, path: WITHDRAW })
  await expect(rejected.getByRole('alertdialog')).toContainText('驳回理由：开户支行与银行卡不符')
  await button(rejected, '重新提交').tap()
  await rejected.getByLabel('请输入开户支行名称').fill('杭州西湖支行')
  await rejected.getByLabel('请再次输入银行卡号').fill('6214 8300 0000 0280')
  await button(rejected, '保存').tap()
  await expectPage(rejected, WITHDRAW)
  await expect(rejected.getByRole('alertdialog')).toContainText('还在审核当中')
})
