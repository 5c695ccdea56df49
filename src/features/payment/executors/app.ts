import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { appPayment } from '@/platform/vendors/appPayment'
import { appConfig } from '@/settings'
import type { Executor, Outcome } from '.'
import { payPrepared } from './prepare'

/** For the provider's app, which gets it as it is. */
const Prepared = shape({ wechatApp: 'raw', app: 'raw' })

export const payInWechat: Executor = ({ order_sn }) =>
  payPrepared(api.POSTWECHATAPP({ order_sn, package_name: appConfig.appPackage }, Prepared), ({ wechatApp }) =>
    payThere('wxpay', wechatApp),
  )

export const payInAlipay: Executor = ({ order_sn }) =>
  payPrepared(api.POSTALIPAYAPP({ order_sn }, Prepared), ({ app }) => payThere('alipay', app))

/** Hands the order, as the service has prepared it, to the provider's app. */
export async function payThere(...order: Parameters<typeof appPayment.pay>): Promise<Outcome> {
  const isPaid = await appPayment.pay(...order)
  if (isPaid === undefined) return 'returned'
  return isPaid ? 'reported' : 'unpaid'
}
