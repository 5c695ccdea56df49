import { post } from './endpoint'

export const payment = {
  POSTALIPAYAPP: post('payment/Alipay/app'),
  POSTALIPAYWAP: post('payment/Alipay/wap'),
  POSTALIPAYWEB: post('payment/Alipay/web'),
  POSTAPPLEPAYAPP: post('payment/Apple/app'),
  POSTBALANCEPAY: post('payment/Balance/pay'),
  POSTWECHATAPP: post('payment/Wechat/wechatAppv2'),
  POSTWECHATMINI: post('payment/Wechat/wechatMini'),
  POSTWECHATWP: post('payment/Wechat/wechatMp'),
  POSTWECHATSCANPAY: post('payment/Wechat/wechatScan'),
  POSTWECHATWAP: post('payment/Wechat/wechatWap'),
}
