import { computed, ref, watch } from 'vue'
import type { PayMethod } from '@/common/api/payment'
import { app } from '@/platform/app'
import { paymentApps } from '@/platform/vendors/appPayment'

export interface Method {
  id: 1001 | 1002 | 1003
  title: string
  type: PayMethod
  tags?: { id: number; p: string }[]
}

export interface MethodRule {
  /** Nothing is to be paid: coins alone. */
  isFree?: boolean
  /** Deposits and coins themselves are not paid with coins. */
  withoutCoins?: boolean
  /** "微信" in place of "微信支付". */
  isShort?: boolean
}

const wechat = { id: 1001, title: '微信支付' } as const
const alipay = { id: 1002, title: '支付宝支付' } as const
const coins: Method = {
  id: 1003,
  title: 'Velqa豆支付',
  type: 'balance',
  tags: [
    { id: 9000001, p: '充值赠Velqa豆' },
    { id: 9000002, p: '充值越多赠送越多' },
  ],
}

/** Methods besides coins. There are none on Apple's phones, where Apple alone may sell. */
const others: Record<typeof app.platform, Method[]> = {
  android: [
    { ...wechat, type: 'wechat_app' },
    { ...alipay, type: 'alipay_app' },
  ],
  ios: [],
  web: [
    { ...wechat, type: 'wx' },
    { ...alipay, type: 'ali' },
  ],
}

export function listMethods({ isFree, withoutCoins, isShort }: MethodRule = {}): Method[] {
  const outside = isFree ? [] : others[app.platform].filter(canPayWith)
  const methods = withoutCoins && !isFree ? outside : [...outside, coins]
  return isShort ? methods.map((one) => ({ ...one, title: one.title.replace(/支付$/, '') })) : methods
}

/** WeChat keeps Alipay out of its own browser. */
const canPayWith = ({ type }: Method) =>
  !(type === 'ali' && app.insideWechat) &&
  !(type === 'wechat_app' && !paymentApps.has('wxpay')) &&
  !(type === 'alipay_app' && !paymentApps.has('alipay'))

const typesOf = (methods: Method[] = []) => methods.map(({ type }) => type).join()

/**
 * The methods of a sheet and the chosen one. `reset` chooses the first one again, for another coupon or count; so does
 * a price that needs other methods. Reading the same price again keeps the choice.
 */
export function useMethods(rule: () => MethodRule = () => ({})) {
  const methods = computed<Method[]>((before) => {
    const now = listMethods(rule())
    return before && typesOf(before) === typesOf(now) ? before : now
  })
  const standard = () => methods.value[0]?.type ?? 'balance'
  const method = ref<PayMethod>(standard())
  const reset = () => {
    method.value = standard()
  }
  watch(methods, reset)
  return { methods, method, reset }
}

const names: Record<PayMethod, string> = {
  wechat_app: wechat.title,
  wx: wechat.title,
  alipay_app: alipay.title,
  ali: alipay.title,
  balance: coins.title,
}
/** As the progress of a payment names it. */
export const nameOf = (method: PayMethod) => names[method]
