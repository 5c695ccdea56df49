import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { appPayment } from '@/platform/vendors/appPayment'
import { appConfig } from '@/settings'
import type { Executor, Outcome } from '.'
import { payPrepared } from './prepare'

/** For the provider's app, which gets it as it is. */
const Prepared = shape({ wechatApp: 'raw', app: 'raw' })

export const payInApp =
  (method: 'wechat_app' | 'alipay_app'): Executor =>
  ({ order_sn }) => {
    const isWechat = method === 'wechat_app'
    const request = isWechat
      ? api.POSTWECHATAPP({ order_sn, package_name: appConfig.appPackage }, Prepared)
      : api.POSTALIPAYAPP({ order_sn }, Prepared)
    return payPrepared(request, ({ wechatApp, app }) =>
      isWechat ? payThere('wxpay', wechatApp) : payThere('alipay', app),
    )
  }

/** Hands the order, as the service has prepared it, to the provider's app. */
export async function payThere(...order: Parameters<typeof appPayment.pay>): Promise<Outcome> {
  const isPaid = await appPayment.pay(...order)
  if (isPaid === undefined) return 'returned'
  return isPaid ? 'reported' : 'unpaid'
}
