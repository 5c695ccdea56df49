import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { wechatBridge } from '@/platform/vendors/wechatBridge'
import { executors } from '.'

const order = { order_sn: 'P1', payTWtype: 1, service_id: 2702, chat: '/chat/15/27/903/1/1' } as const
const query = { cover: 'http://img.test/1.png' }
const sheet = 'pages/module_utterance/paymentV?cover=http%3A%2F%2Fimg.test%2F1.png'

test.each([
  ['ok', 'reported'],
  ['cancel', 'cancelled'],
  ['fail', 'returned'],
] as const)('WeChat’s bridge, for somebody whom it knows: %s', async (result, outcome) => {
  signIn()
  storage.set('pay_openid', 'o1')
  vi.spyOn(app, 'insideWechat', 'get').mockReturnValue(true)
  const pay = vi.spyOn(wechatBridge, 'pay').mockResolvedValue(result)
  const { asked } = fakeService({ 'payment/Wechat/wechatMp': { data: { wechatMp: { package: 'p' } } } })
  await openPageWith('pages/module_utterance/paymentV', () => {}, { query })
  expect(await executors.wx(order)).toBe(outcome)
  expect(pay).toHaveBeenCalledWith({ package: 'p' })
  expect(asked('payment/Wechat/wechatMp')).toEqual([
    {
      order_sn: 'P1',
      openid: 'o1',
      return_url: `${location.origin}/pages/module_utterance/chat?param=/chat/15/27/903/1/1`,
      quit_url: `${location.origin}/${sheet}`,
    },
  ])
})

test('who leaves for the provider’s page leaves behind what pages on the way back read; back without a word, nothing is known', async () => {
  signIn()
  app.isDesktop = false
  const left = vi.spyOn(location, 'assign').mockImplementation(() => {})
  fakeService({ 'payment/Wechat/wechatWap': { data: { h5_url: 'https://pay.test/h5' } } })
  await openPageWith('pages/module_utterance/paymentV', () => {}, { query })
  await settled()
  const outcome = executors.wx(order)
  await vi.waitFor(() => expect(left).toHaveBeenCalledWith('https://pay.test/h5'))
  const keys = ['order_sn', 'order_payTWtype', 'pay_list_id', 'window_paying'] as const
  expect(keys.map(storage.get)).toEqual(['P1', 1, 2702, 'P1'])
  dispatchEvent(new Event('pageshow'))
  expect(await outcome).toBe('returned')
  expect(storage.get('window_paying')).toBeUndefined()

  const again = executors.wx(order)
  await vi.waitFor(() => expect(left).toHaveBeenCalledTimes(2))
  // Before that page has come.
  pages.back()
  expect(await again).toBe('returned')
})
