import { startWechat } from '@/platform/shell/wechat'
import type { AppPayment } from '.'

/** An order as WeChat's own documents name its members. */
type WechatOrder = Record<'partnerid' | 'prepayid' | 'noncestr' | 'timestamp' | 'package' | 'sign', string | number>

export const appPayment: AppPayment = {
  async pay(provider, order) {
    if (provider !== 'wxpay') return false
    try {
      const { partnerid, prepayid, noncestr, timestamp, ...rest } = read(order)
      const { wechat } = await startWechat()
      await wechat.sendPaymentRequest({
        partnerId: String(partnerid),
        prepayId: String(prepayid),
        nonceStr: String(noncestr),
        timeStamp: String(timestamp),
        package: String(rest.package),
        sign: String(rest.sign),
      })
      return true
    } catch (error) {
      console.warn(error)
      return false
    }
  },
}

/** It may come as text. */
const read = (order: unknown) => (typeof order === 'string' ? JSON.parse(order) : order) as WechatOrder
