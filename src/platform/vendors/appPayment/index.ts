import { createPort } from '@/platform/port'

export interface AppPayment {
  /**
   * Opens the provider's app with the order as the service has prepared it. True when that app reports success,
   * false when it failed or the person cancelled.
   */
  pay(provider: 'wxpay' | 'alipay', order: unknown): Promise<boolean>
}

/** A browser has no such apps: there people pay on the provider's page. */
export const appPayment = createPort<AppPayment>({ pay: async () => false })
