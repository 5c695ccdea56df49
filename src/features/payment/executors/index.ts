import type { PayMethod } from '@/common/api/payment'
import type { Told } from '@/features/payment/orderStatus'
import { payInAlipay, payInWechat } from './app'
import { payWithAlipay, payWithWechat } from './browser'
import { payWithCoins } from './coins'

/** How an attempt to pay has ended, as far as the phone can tell. */
export type Outcome =
  /** The service has been paid. */
  | 'paid'
  /** There was nothing to pay, or it had been paid before. */
  | 'free'
  /** The provider says that it was paid; the service may not know yet. */
  | 'reported'
  /** The provider failed, or the person cancelled there. */
  | 'unpaid'
  /** The person is back from where they could pay: whether they did, the service knows. */
  | 'returned'
  /** The person thought better of it. */
  | 'cancelled'
  /** Too few coins. */
  | 'short'
  /** The service does not take this order any more, and has told why. */
  | 'refused'
  /** Nothing was heard, and nothing had been started. */
  | 'unsent'
  /** Nothing was heard: it may have been paid all the same. */
  | 'unheard'

export interface Order {
  order_sn: string
  /** As lists of orders count them. The service asks for it with every order that is no listener's service. */
  kind?: number
  /** 1 a call, 2 a text: told to the chat that the payment comes back to. */
  payTWtype: 1 | 2
  /** The service has said that there is nothing to pay. */
  isFree?: boolean
  /** What is bought, for pages that a provider leads back to. */
  service_id?: string | number
  /** The path of the chat that the payment leads to, as `chatPath` gives it. */
  chat?: string
  /** The page to which a provider's page leads whoever has paid, if it is neither that chat nor the page of the sheet. */
  returnTo?: string
  /** Where WeChat tells who pays, if it is neither the page of orders nor that of coins. */
  returnPage?: 'pages/module_home/exam/wxapp'
  /** The sheet lies over the page that the person came from. */
  isOverPage?: boolean
  /** Of coins: see there. */
  czhi_type?: 1 | 2
}

/**
 * Pays an order that exists. Shows what the person has to see meanwhile, and tells nothing of the end. `readStatus` is how
 * its sheet asks whether it has been paid.
 */
export type Executor = (order: Order, readStatus?: (order_sn: string) => Promise<Told>) => Promise<Outcome>

export const executors: Record<PayMethod, Executor> = {
  balance: payWithCoins,
  wechat_app: payInWechat,
  alipay_app: payInAlipay,
  wx: payWithWechat,
  ali: payWithAlipay,
}

/** Attempts that go on, by order. Until one has ended, an order may be paid that the service still calls unpaid. */
export const underway = new Map<string, Promise<Outcome>>()

export function payBy(method: PayMethod, order: Order, readStatus: Parameters<Executor>[1]) {
  const attempt = executors[method](order, readStatus).finally(() => underway.delete(order.order_sn))
  underway.set(order.order_sn, attempt)
  return attempt
}
