import { askToPay } from '@/platform/vendors/appPayment/double'
import type { WechatBridge } from '.'

/** WeChat's sheet, with the order that the service has packed for it. */
export const wechatBridge: WechatBridge = {
  async pay(order) {
    const result = await askToPay('wxpay', (order as { package?: string }).package)
    return result === 'paid' ? 'ok' : result ? 'fail' : 'cancel'
  },
}
