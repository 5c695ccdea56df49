/*
 * Plays Apple's store in a browser. A sheet asks whether to buy, and what is bought goes as a JSON
 * list into the session storage, each entry with its buyer, until it is finished by its
 * identifier.
 */
import { present } from '@/platform/view/present'
import type { ApplePurchases, Transaction } from '.'
import PurchaseSheet from './PurchaseSheet.vue'

interface Kept extends Transaction {
  username: string
}

const KEY = 'apple-purchases'
/** As at Apple, they outlive the app: a reload, and also a log-out. */
const kept = (): Kept[] => JSON.parse(sessionStorage.getItem(KEY) ?? '[]')
const keep = (list: Kept[]) => sessionStorage.setItem(KEY, JSON.stringify(list))

export const applePurchases: ApplePurchases = {
  async init() {},
  async getProduct() {},
  async requestPayment(productid, username) {
    if (!(await present<boolean>(PurchaseSheet, { productid }))) throw new Error('已取消购买')
    const transactionIdentifier = `apple-${Date.now()}`
    const transaction = {
      transactionState: 'purchased' as const,
      payment: { productid },
      transactionReceipt: `receipt of ${transactionIdentifier}`,
      transactionIdentifier,
    }
    // The buyer's name is only kept, not returned: the caller gets the plain transaction.
    keep([...kept(), { ...transaction, username }])
    return transaction
  },
  restoreCompletedTransactions: async (username) => kept().filter((one) => one.username === username),
  async finishTransaction({ transactionIdentifier }) {
    // An identifier that is not in the list changes nothing, so finishing twice does no harm.
    keep(kept().filter((one) => one.transactionIdentifier !== transactionIdentifier))
  },
}
