import { expect, test, vi } from 'vitest'
import { tap } from '@/platform/testing/tap'
import { wechatBridge as browser, type WechatBridge } from '.'
import { wechatBridge as double } from './double'

const answers = { 付款: 'ok', 付款失败: 'fail', 取消: 'cancel' } as const
type Label = keyof typeof answers

/** WeChat answers in its own words, and puts the bridge in place late. */
function putInPlace(label: Label) {
  const invoke = (_: string, __: object, answer: (result: object) => void) => {
    answer({ err_msg: `get_brand_wcpay_request:${answers[label]}` })
    vi.stubGlobal('WeixinJSBridge', undefined)
  }
  vi.stubGlobal('WeixinJSBridge', { invoke })
  document.dispatchEvent(new Event('WeixinJSBridgeReady'))
}

const sides: [string, WechatBridge, (label: Label) => unknown][] = [
  ['browser', browser, putInPlace],
  ['double', double, tap],
]

test.each(sides)('%s: tells paid from cancelled and failed', async (_, bridge, choose) => {
  vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }))
  for (const [label, result] of Object.entries(answers)) {
    const paid = bridge.pay({ package: 'order_sn=P1&amount=39.70&subject=通话' })
    await new Promise((done) => setTimeout(done))
    await choose(label as Label)
    expect(await paid, label).toBe(result)
  }
})
