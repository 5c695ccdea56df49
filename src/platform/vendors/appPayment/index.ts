import { createPort } from '@/platform/port'

type Provider = 'wxpay' | 'alipay'

export interface AppPayment {
  /**
   * Opens the provider's app with the order as the service has prepared it. True when that app reports success,
   * false when it failed or the person cancelled. Nothing when they come back without its answer, and may have paid.
   */
  pay(provider: Provider, order: unknown): Promise<boolean | undefined>
}

/** A browser has no such apps: there people pay on the provider's page. */
export const appPayment = createPort<AppPayment>({ pay: async () => false })

/** Whose apps a phone can pay with. */
export const paymentApps = new Set<Provider>(['wxpay', 'alipay'])
