import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { appPayment } from '@/platform/vendors/appPayment'
import { appConfig } from '@/settings'
import type { Executor } from '.'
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
    return payPrepared(request, async ({ wechatApp, app }) =>
      (await appPayment.pay(isWechat ? 'wxpay' : 'alipay', isWechat ? wechatApp : app)) ? 'reported' : 'unpaid',
    )
  }
