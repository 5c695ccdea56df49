import { phone } from '@/platform/shell/phone'
import { storage } from '@/platform/storage'
import type { ApplePurchases, Transaction } from '.'

/** Called from outside: what the store says of one purchase. */
type Update = (
  state: `PaymentTransactionState${'Purchasing' | 'Purchased' | 'Deferred' | 'Failed' | 'Restored' | 'Finished'}`,
  code: number,
  text: string | null,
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

/** What the store has left over it knows a moment after the start, without saying when that was all. */
const TELLING_MS = 1500
/** The person has closed Apple's sheet. */
const CANCELLED = 6_777_006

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

const update: Update = (state, code, text, transaction, product) => {
  const isAwaited = purchase?.product === product
  if (state === 'PaymentTransactionStatePurchased') {
    remember(transaction, buyerOf(transaction, product))
    if (isAwaited) purchase?.resolve(transaction)
  }
  if (!isAwaited) return
  if (state === 'PaymentTransactionStateFailed')
    purchase?.reject(new Error(code === CANCELLED ? '已取消购买' : (text ?? '')))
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
      call('purchase', product, 1, username, {}).catch((error) => {
        console.warn(error)
        reject(new Error('暂时无法购买，请稍后再试'))
      })
    })
    try {
      return await describe({ transaction: await bought, product })
    } finally {
      purchase = undefined
    }
  },

  async restoreCompletedTransactions(username) {
    await isTold
    const { sold } = await phone.unfinishedPurchases()
    const own = sold.filter(({ transaction, product }) => (buyerOf(transaction, product) ?? username) === username)
    return Promise.all(own.map(describe))
  },

  async finishTransaction({ transactionIdentifier: id }) {
    await call('finishTransaction', id)
    remember(id)
  },
}

/** One receipt tells of all that is unfinished. */
async function describe({ transaction, product }: { transaction: string; product: string }): Promise<Transaction> {
  const [receipt] = await call<[string | null]>('appStoreReceipt')
  return {
    transactionState: 'purchased',
    payment: { productid: product },
    transactionReceipt: receipt ?? '',
    transactionIdentifier: transaction,
  }
}

/**
 * The store forgets for whom something was bought. Whoever has asked for the product last counts for a purchase that ended
 * while the app was closed.
 */
function buyerOf(transaction: string, product: string): string | undefined {
  const buyers = storage.get('appleBuyers') ?? {}
  return buyers[transaction] ?? buyers[product]
}

function remember(bought: string, buyer?: string) {
  const { [bought]: _, ...others } = storage.get('appleBuyers') ?? {}
  storage.set('appleBuyers', buyer === undefined ? others : { ...others, [bought]: buyer })
}
