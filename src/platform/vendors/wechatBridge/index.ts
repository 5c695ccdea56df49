import { createPort } from '@/platform/port'

/** How a payment has ended there, as far as WeChat tells. */
export type BridgeResult = 'ok' | 'cancel' | 'fail'

export interface WechatBridge {
  /** Lets the person pay an order, as the service has prepared it, inside WeChat's own browser. */
  pay(order: unknown): Promise<BridgeResult>
}

interface Bridge {
  invoke(name: string, order: unknown, answer: (result: { err_msg?: string }) => void): void
}

const LONGEST_WAIT_MS = 3000
const REQUEST = 'getBrandWCPayRequest'

export const wechatBridge = createPort<WechatBridge>({
  async pay(order) {
    const bridge = find() ?? (await appears())
    if (!bridge) return 'fail'
    const { err_msg = '' } = await new Promise<{ err_msg?: string }>((answer) => bridge.invoke(REQUEST, order, answer))
    const result = err_msg.split(':')[1]
    return result === 'ok' || result === 'cancel' ? result : 'fail'
  },
})

const find = () => (window as { WeixinJSBridge?: Bridge }).WeixinJSBridge

/** WeChat puts it in place some time after the page has begun. */
function appears() {
  return new Promise<Bridge | undefined>((resolve) => {
    document.addEventListener('WeixinJSBridgeReady', () => resolve(find()), { once: true })
    setTimeout(() => resolve(find()), LONGEST_WAIT_MS)
  })
}
