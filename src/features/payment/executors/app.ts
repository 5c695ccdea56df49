import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { showLoading } from '@/platform/messages'
import { appPayment } from '@/platform/vendors/appPayment'
import { appConfig } from '@/settings'
import type { Executor } from '.'
import { NOTHING_TO_PAY } from './codes'

/** For the provider's app, which gets it as it is. */
const Prepared = shape({ wechatApp: 'raw', app: 'raw' })

/** The service prepares the payment, then the provider's app takes over. */
export const payInApp =
  (method: 'wechat_app' | 'alipay_app'): Executor =>
  async ({ order_sn }) => {
    const isWechat = method === 'wechat_app'
    const stopWaiting = showLoading('正在支付', { mask: true })
    const request = isWechat
      ? api.POSTWECHATAPP({ order_sn, package_name: appConfig.appPackage }, Prepared)
      : api.POSTALIPAYAPP({ order_sn }, Prepared)
    const reply = await request.finally(stopWaiting)
    if (reply?.code === NOTHING_TO_PAY) return 'free'
    if (!hasSucceeded(reply)) return reply === null ? 'unsent' : 'refused'
    const prepared = isWechat ? reply.data.wechatApp : reply.data.app
    return (await appPayment.pay(isWechat ? 'wxpay' : 'alipay', prepared)) ? 'reported' : 'unpaid'
  }
