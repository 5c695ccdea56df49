import { api } from '@/common/api'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { createFrontLog } from '@/common/user/reports'
import { NOTHING_TO_PAY } from '@/features/payment/executors/codes'
import { applePurchases, type Transaction } from '@/platform/vendors/applePurchases'

const reports = new Map<string, Promise<boolean>>()

/** As the service's log calls what comes before a report and after it. */
const steps = {
  purchase: ['开始请求苹果支付POSTAPPLEPAYAPP', '结束请求苹果支付POSTAPPLEPAYAPP'],
  restore: ['user正在检测已支付且未关闭的订单POSTAPPLEPAYAPP1', 'user正在检测已支付且未关闭的订单POSTAPPLEPAYAPP2'],
} as const

/**
 * Tells the service what Apple has sold, and lets Apple forget it once the coins are there. False: it is kept, and told
 * again by the next `restore`. A purchase that is being told is not told twice.
 */
export function credit(transaction: Transaction, by: keyof typeof steps): Promise<boolean> {
  const id = transaction.transactionIdentifier
  const report = reports.get(id) ?? tellService(transaction, steps[by]).finally(() => reports.delete(id))
  reports.set(id, report)
  return report
}

async function tellService(transaction: Transaction, [before, after]: (typeof steps)[keyof typeof steps]) {
  // Whoever has the receipt could claim the coins: it does not belong into a log.
  createFrontLog(before, [{ ...transaction, transactionReceipt: undefined }])
  const reply = await api.creditApplePurchase({
    bundle_id: transaction.payment?.productid ?? '',
    receipt: transaction.transactionReceipt ?? '',
    transaction_id: transaction.transactionIdentifier ?? '',
  })
  createFrontLog(after, [reply])
  if (reply?.code !== 1 && reply?.code !== NOTHING_TO_PAY) return false
  // The service has given the coins. If Apple cannot be told now, the next `restore` does so; the coins count only
  // once.
  await applePurchases.finishTransaction(transaction).catch(console.warn)
  $store.getWallet()
  return true
}

let run: Promise<void> | undefined

/**
 * Credits a purchase at Apple that was interrupted. One that the service does not take yet does not hold up the others.
 */
export function restore(): Promise<void> {
  run ??= restoreOne()
    .catch(console.warn)
    .finally(() => {
      run = undefined
    })
  return run
}

async function restoreOne() {
  const { id } = $user.userinfo
  if (!id) return
  await applePurchases.init()
  for (const transaction of await applePurchases.restoreCompletedTransactions(String(id))) {
    // Another person may have signed in meanwhile: the coins are not theirs.
    if ($user.userinfo.id !== id) return
    if (transaction.transactionState === 'failed') return applePurchases.finishTransaction(transaction)
    if (transaction.transactionState === 'purchased' && (await credit(transaction, 'restore'))) return
  }
}
