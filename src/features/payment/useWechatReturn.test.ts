import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { wechatBridge } from '@/platform/vendors/wechatBridge'
import { useWechatReturn } from './useWechatReturn'

const OPENID = 'user/UserAuth/wechatOfficialOpenid'
const PAY = 'payment/Wechat/wechatMp'
const from = '/pages/module_my/privacy?id=4'
const recharge_expected = { fen: [9000], last: '' }

async function comeBack(
  sold: 'order' | 'coins',
  keys: object,
  answers: Parameters<typeof fakeService>[0] = {},
  state = 'own',
) {
  signIn()
  const waiting = { pay_data: { order_sn: 'P1' }, pay_state: 'own', pay_from: from, order_sn: 'P1' }
  for (const [key, value] of Object.entries({ ...waiting, ...keys })) storage.set(key as 'order_sn', value as string)
  const service = fakeService({
    [OPENID]: { data: { openid: 'o1' } },
    [PAY]: { data: { wechatMp: {} } },
    'user/Bill/getGoldPageList': { data: { list: [{ much: '+90' }] } },
    'order/Orders/getDetails': { data: { order_data: { order: { pay_status: 1 } } } },
    ...answers,
  })
  vi.useFakeTimers()
  const path = sold === 'order' ? 'pages/module_utterance/wxpay' : 'pages/module_my/wxpay'
  await openPageWith(path, () => useWechatReturn(sold), { query: { code: 'c1', state } })
  await settled(1200)
  return service
}

test.each([
  ['order', { pay_back: 'course' }, from],
  ['order', { pay_back: 'utterance' }, '/pages/utterance/utterance'],
  ['order', { pay_back: 'module_my/set_server?type=taocan' }, '/pages/module_my/set_server?type=taocan'],
  ['order', {}, '/pages/home/home'],
  ['coins', { czhi_type: 2, recharge_expected }, from],
  ['coins', { czhi_type: 1, recharge_expected }, '/pages/module_my/wallet'],
] as const)('paid after WeChat’s authorisation: %s with %o leads on', async (sold, keys, url) => {
  vi.spyOn(wechatBridge, 'pay').mockResolvedValue('ok')
  const { asked } = await comeBack(sold, keys)
  expect([pages.top?.url, told()]).toEqual([url, '支付成功!'])
  expect(asked(PAY)).toEqual([expect.objectContaining({ order_sn: 'P1', openid: 'o1' })])
  expect([storage.get('pay_openid'), storage.get('pay_back'), storage.get('pay_data')]).toEqual([
    'o1',
    undefined,
    undefined,
  ])
})

test('paid in WeChat, of which the service tells nothing, is paid', async () => {
  vi.spyOn(wechatBridge, 'pay').mockResolvedValue('ok')
  await comeBack('order', { pay_back: 'course' }, { 'order/Orders/getDetails': { data: [] } })
  await settled(6000)
  expect(told()).toBe('支付成功!')
})

test.each([
  ['cancel', {}, '取消支付', 1],
  ['fail', {}, '支付失败，请重新支付', 1],
  ['ok', { [OPENID]: { code: 0, msg: '授权已失效' } }, '授权已失效', 0],
] as const)(
  'not paid after WeChat’s authorisation (%s): said, and back to where it began',
  async (result, answers, words, exits) => {
    vi.spyOn(wechatBridge, 'pay').mockResolvedValue(result)
    const { asked } = await comeBack('order', { pay_back: 'chat' }, answers)
    expect([paths().at(-1), told(), asked('order/Order/exitPay').length]).toEqual([
      'pages/module_my/privacy',
      words,
      exits,
    ])
  },
)

test.each(['', 'theirs'])(
  'a link with a stranger’s code (state "%s") pays nothing: the payment waits on',
  async (state) => {
    const { asked } = await comeBack('order', {}, {}, state)
    expect([asked(OPENID), storage.get('pay_openid')]).toEqual([[], undefined])
    expect(storage.get('pay_data')).toEqual({ order_sn: 'P1' })
  },
)
