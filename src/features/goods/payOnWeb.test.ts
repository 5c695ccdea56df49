import { expect, test, vi } from 'vitest'
import type { PaidOrderFields } from '@/common/api/order'
import { fakeService, openPageWith, signIn } from '@/common/testing'
import { app } from '@/platform/app'
import { storage } from '@/platform/storage'
import { wechatBridge } from '@/platform/vendors/wechatBridge'
import { payOnWeb } from './payOnWeb'

const CREATE = 'order/Order/create'
const chat = '/chat/15/0/0/1/2'
const fields = (pay_type: string) => ({ money: 200, pay_type }) as PaidOrderFields

test.each([
  ['wx', {}, 'wechat_wap', 'https://pay.test/h5', 'replace https://pay.test/h5'],
  ['ali', {}, 'alipay_wap', '<form action="https://pay.test/ali"></form>', 'submit https://pay.test/ali'],
  [
    'ali',
    { isDesktop: true },
    'alipay_web',
    '<form action="https://pay.test/ali"></form>',
    'submit https://pay.test/ali',
  ],
  ['wx', { insideWechat: true }, 'wechat_mp', { jsApiParameters: 'prepared' }, 'bridge prepared'],
] as const)('%s %o: one request orders and prepares, by its own channel', async (type, browser, channel, data, way) => {
  signIn()
  Object.assign(app, { isDesktop: false, insideWechat: false }, browser)
  const ways: string[] = []
  vi.spyOn(location, 'replace').mockImplementation((url) => void ways.push(`replace ${url}`))
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (this: HTMLFormElement) {
    ways.push(`submit ${this.action}`)
  })
  vi.spyOn(wechatBridge, 'pay').mockImplementation(async (order) => {
    ways.push(`bridge ${order}`)
    return 'ok'
  })
  const { asked } = fakeService({ [CREATE]: { data } })
  await openPageWith('pages/module_utterance/payment', () => {})
  payOnWeb(type, fields, chat)
  await vi.waitFor(() => expect(ways).toEqual([way]))
  expect(asked(CREATE)).toEqual([{ money: 200, pay_type: channel }])
})

test('where WeChat has to say first who pays, the order waits for that', async () => {
  signIn()
  Object.assign(app, { isDesktop: false, insideWechat: true })
  const left = vi.spyOn(location, 'replace').mockImplementation(() => {})
  const { asked } = fakeService({
    [CREATE]: { code: 4006 },
    'user/UserAuth/getCode': { data: { url: 'https://wechat.test/' } },
  })
  await openPageWith('pages/module_utterance/payment', () => {})
  payOnWeb('wx', fields, chat)
  await vi.waitFor(() => expect(left).toHaveBeenCalledWith('https://wechat.test/'))
  const url = `${location.origin}/pages/module_utterance/wxpay`
  expect(asked('user/UserAuth/getCode')).toMatchObject([{ url, scope: 'snsapi_base' }])
  expect([storage.get('pay_data'), storage.get('pay_option')]).toEqual([{ money: 200, pay_type: 'wechat_mp' }, chat])
})
