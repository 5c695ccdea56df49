import { post } from './endpoint'

/** How people pay: in the app, in a browser, and with coins everywhere. */
export type PayMethod = 'wechat_app' | 'alipay_app' | 'wx' | 'ali' | 'balance'

interface OrderNumber {
  order_sn: string
}

/** Paid on a provider's page, which leads back to one of these. */
export interface WebPayment extends OrderNumber {
  return_url: string
  quit_url: string
}

export const payment = {
  POSTALIPAYAPP: post<OrderNumber>('payment/Alipay/app'),
  POSTALIPAYWAP: post<WebPayment>('payment/Alipay/wap'),
  POSTALIPAYWEB: post<WebPayment>('payment/Alipay/web'),
  creditApplePurchase: post<{ bundle_id: string; receipt: string; transaction_id: string }>('payment/Apple/recharge'),
  POSTAPPLEPAYAPP: post('payment/Apple/app'),
  POSTBALANCEPAY: post<OrderNumber>('payment/Balance/pay'),
  POSTWECHATAPP: post<OrderNumber & { package_name: string }>('payment/Wechat/wechatAppv2'),
  POSTWECHATMINI: post('payment/Wechat/wechatMini'),
  /** Also for what is ordered in the same request. */
  POSTWECHATWP: post<{ openid: string; client_type?: number }>('payment/Wechat/wechatMp'),
  POSTWECHATSCANPAY: post<WebPayment>('payment/Wechat/wechatScan'),
  POSTWECHATWAP: post<WebPayment>('payment/Wechat/wechatWap'),
}
