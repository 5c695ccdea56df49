import { createPort } from '@/platform/port'

/** Paid for at Apple, and delivered again and again until it is finished. */
export interface Transaction {
  transactionState: 'purchased' | 'failed' | 'purchasing'
  payment: { productid: string }
  transactionReceipt: string
  transactionIdentifier: string
}

export interface ApplePurchases {
  /** Rejects with the reason when nothing can be bought. */
  init(): Promise<void>
  /** Apple sells only what it has been asked about. */
  getProduct(ids: string[]): Promise<void>
  /** Buys one, for a person of the app. It stays unfinished. Rejects when they cancel, or the store refuses. */
  requestPayment(productid: string, username: string): Promise<Transaction>
  /** What the person has not finished. */
  restoreCompletedTransactions(username: string): Promise<Transaction[]>
  finishTransaction(transaction: Transaction): Promise<void>
}

const refuse = () => Promise.reject(new Error('请在 iPhone 上的 Velqa 中充值'))

export const applePurchases = createPort<ApplePurchases>({
  init: refuse,
  getProduct: refuse,
  requestPayment: refuse,
  restoreCompletedTransactions: async () => [],
  finishTransaction: async () => {},
})
