import { post } from './endpoint'

/** How people pay: in the app, in a browser, and with coins everywhere. */
export type PayMethod = 'wechat_app' | 'alipay_app' | 'wx' | 'ali' | 'balance'

interface OrderNumber {
  order_sn: string
}

export const payment = {
  POSTALIPAYAPP: post<OrderNumber>('payment/Alipay/app'),
  POSTALIPAYWAP: post('payment/Alipay/wap'),
  POSTALIPAYWEB: post('payment/Alipay/web'),
  creditApplePurchase: post<{ bundle_id: string; receipt: string; transaction_id: string }>('payment/Apple/recharge'),
  POSTAPPLEPAYAPP: post('payment/Apple/app'),
  POSTBALANCEPAY: post<OrderNumber>('payment/Balance/pay'),
  POSTWECHATAPP: post<OrderNumber & { package_name: string }>('payment/Wechat/wechatAppv2'),
  POSTWECHATMINI: post('payment/Wechat/wechatMini'),
  POSTWECHATWP: post('payment/Wechat/wechatMp'),
  POSTWECHATSCANPAY: post('payment/Wechat/wechatScan'),
  POSTWECHATWAP: post('payment/Wechat/wechatWap'),
}
