import { setForeground } from '@/platform/app'
import { present } from '@/platform/view/present'
import type { AppPayment } from '.'
import PaymentSheet from './PaymentSheet.vue'

/** The provider's app covers this one until it is answered. It tells the service before it tells the phone. */
export const appPayment: AppPayment = {
  async pay(provider, order) {
    setForeground(false)
    try {
      return (await askToPay(provider, order)) === 'paid'
    } finally {
      setForeground(true)
    }
  },
}

/** Nothing when the person cancelled. */
export async function askToPay(provider: 'wxpay' | 'alipay', order: unknown) {
  const asked = new URLSearchParams(String(order))
  const result = await present<'paid' | 'failed'>(PaymentSheet, {
    provider: provider === 'wxpay' ? '微信支付' : '支付宝',
    amount: asked.get('amount'),
    subject: asked.get('subject'),
  })
  if (result) await tellService(asked.get('order_sn') ?? '', result)
  return result
}

const tellService = (order_sn: string, result: string) =>
  fetch(`/cashier?${new URLSearchParams({ order_sn, result })}`, { method: 'POST' }).catch(() => {})
