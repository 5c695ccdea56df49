import { post } from './endpoint'

/** How people pay: in the app, in a browser, and with coins everywhere. */
export type PayMethod = 'wechat_app' | 'alipay_app' | 'wx' | 'ali' | 'balance'

interface OrderNumber {
  order_sn: string
}

/** For the provider's app, which gets it as it is. */
interface Prepared {
  wechatApp?: unknown
  app?: unknown
}

export const payment = {
  POSTALIPAYAPP: post<OrderNumber, Prepared>('payment/Alipay/app'),
  POSTALIPAYWAP: post('payment/Alipay/wap'),
  POSTALIPAYWEB: post('payment/Alipay/web'),
  POSTAPPLEPAYAPP: post('payment/Apple/app'),
  POSTBALANCEPAY: post<OrderNumber>('payment/Balance/pay'),
  POSTWECHATAPP: post<OrderNumber & { package_name: string }, Prepared>('payment/Wechat/wechatAppv2'),
  POSTWECHATMINI: post('payment/Wechat/wechatMini'),
  POSTWECHATWP: post('payment/Wechat/wechatMp'),
  POSTWECHATSCANPAY: post('payment/Wechat/wechatScan'),
  POSTWECHATWAP: post('payment/Wechat/wechatWap'),
}
