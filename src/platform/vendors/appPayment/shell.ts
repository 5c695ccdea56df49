/*
 * Passes a WeChat order to the app on the phone and reports how that went: true once the request
 * has gone through, undefined when the asking brought nothing, false for another provider or an
 * error.
 */
import { askWechat } from '@/platform/shell/wechat'
import type { AppPayment } from '.'

/** An order as WeChat's own documents name its members. */
type WechatOrder = Record<'partnerid' | 'prepayid' | 'noncestr' | 'timestamp' | 'package' | 'sign', string | number>

export const appPayment: AppPayment = {
  async pay(provider, order) {
    if (provider !== 'wxpay') return false
    try {
      // Reading happens inside the try, so text that is no JSON ends as false and not as a
      // rejection.
      const { partnerid, prepayid, noncestr, timestamp, ...rest } = read(order)
      const request = {
        partnerId: String(partnerid),
        prepayId: String(prepayid),
        nonceStr: String(noncestr),
        timeStamp: String(timestamp),
        package: String(rest.package),
        sign: String(rest.sign),
      }
      return (await askWechat((wechat) => wechat.sendPaymentRequest(request).then(() => true))) || undefined
    } catch (error) {
      console.warn(error)
      return false
    }
  },
}

/** It may come as text. */
const read = (order: unknown) => (typeof order === 'string' ? JSON.parse(order) : order) as WechatOrder
