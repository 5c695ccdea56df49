import { storage } from '@/platform/storage'
import type { ApplePurchases, Transaction } from '.'

/** Called from outside: what the store says of one purchase. It repeats those that nobody has finished. */
type Update = (
  state: `PaymentTransactionState${'Purchasing' | 'Purchased' | 'Deferred' | 'Failed' | 'Restored' | 'Finished'}`,
  code: number,
  text: string,
  transaction: string,
  product: string,
) => void

declare global {
  interface Window {
    storekit?: Record<string, Update | (() => void)>
    cordova?: {
      exec(
        done: (answer: never) => void,
        fail: (reason: string) => void,
        plugin: string,
        name: string,
        fields: unknown[],
      ): void
    }
  }
}

/** What the store has left over it tells a moment after the start, without saying when that was all. */
const TELLING_MS = 1500

/** The product of each purchase that has not been finished. */
const unfinished = new Map<string, string>()

let purchase: { product: string; resolve(transaction: string): void; reject(reason: Error): void } | undefined
let start: Promise<unknown> | undefined
let isTold: Promise<unknown> | undefined

/** Only the plug-in's native half is used: its script is made for shops, and as large as the whole app. */
const call = <Answer = unknown>(name: string, ...fields: unknown[]) =>
  new Promise<Answer>((resolve, reject) => {
    const fail = (reason: string) => reject(new Error(reason))
    if (window.cordova) window.cordova.exec(resolve, fail, 'InAppPurchase', name, fields)
    else fail('无法连接 App Store')
  })

const update: Update = (state, _code, text, transaction, product) => {
  const isAwaited = purchase?.product === product
  if (state === 'PaymentTransactionStatePurchased') {
    unfinished.set(transaction, product)
    remember(transaction, buyerOf(transaction))
    if (isAwaited) purchase?.resolve(transaction)
  }
  if (!isAwaited) return
  if (state === 'PaymentTransactionStateFailed') purchase?.reject(new Error(text))
  if (state === 'PaymentTransactionStateDeferred')
    purchase?.reject(new Error('购买正在等待批准，批准后Velqa豆会自动到账'))
}

export const applePurchases: ApplePurchases = {
  async init() {
    const nothing = () => {}
    window.storekit ??= { transactionUpdated: update, lastTransactionUpdated: nothing }
    start ??= call('setup').then(() => call('processPendingTransactions'))
    try {
      await start
    } catch (error) {
      start = undefined
      throw error
    }
    isTold ??= new Promise((resolve) => setTimeout(resolve, TELLING_MS))
  },

  async getProduct(ids) {
    await call('load', ids)
  },

  async requestPayment(product, username) {
    remember(product, username)
    const bought = new Promise<string>((resolve, reject) => {
      purchase = { product, resolve, reject }
      call('purchase', product, 1, username, {}).catch(reject)
    })
    try {
      return await describe(await bought)
    } finally {
      purchase = undefined
    }
  },

  async restoreCompletedTransactions(username) {
    await isTold
    const own = [...unfinished.keys()].filter((id) => (buyerOf(id) ?? username) === username)
    return Promise.all(own.map(describe))
  },

  async finishTransaction({ transactionIdentifier: id }) {
    await call('finishTransaction', id)
    unfinished.delete(id)
    remember(id)
  },
}

/** One receipt tells of all that is unfinished. */
async function describe(id: string): Promise<Transaction> {
  const [receipt] = await call<[string | null]>('appStoreReceipt')
  return {
    transactionState: 'purchased',
    payment: { productid: unfinished.get(id) ?? '' },
    transactionReceipt: receipt ?? '',
    transactionIdentifier: id,
  }
}

/**
 * The store forgets for whom something was bought. Whoever has asked for the product last counts for a purchase that ended
 * while the app was closed.
 */
function buyerOf(transaction: string): string | undefined {
  const buyers = storage.get('appleBuyers') ?? {}
  return buyers[transaction] ?? buyers[unfinished.get(transaction) ?? '']
}

function remember(bought: string, buyer?: string) {
  const { [bought]: _, ...others } = storage.get('appleBuyers') ?? {}
  storage.set('appleBuyers', buyer === undefined ? others : { ...others, [bought]: buyer })
}
