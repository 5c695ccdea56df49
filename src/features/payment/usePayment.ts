import { computed, ref, watch } from 'vue'
import type { PayMethod } from '@/common/api/payment'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { network } from '@/platform/device/network'
import { hideLoading, showToast } from '@/platform/messages'
import { onLoad, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { type Order, type Outcome, payBy, underway } from './executors'
import { tellUnheard } from './goOn'
import { endHandOver, handOver, type WayBack } from './handOver'
import { takeReturn, tellInSheet } from './lateResults'
import { openPayments } from './openPayments'
import { askUntilKnown, PATIENCE_MS, PayStatus, type Told } from './orderStatus'

/** In what one payment sheet differs from the others. */
export interface PaySheet<Request extends object> {
  /** What is bought, under a name that is the same after a reload. */
  name: string
  /** The price on the sheet, if it can change: an order that was made at another price is not paid. */
  price?(): number | undefined
  /** Asks whether it may be bought, and creates the order. Nothing: there is none, and the person knows why. */
  placeOrder(request: Request, method: PayMethod): Promise<Order | undefined>
  /** How an order stands. */
  readStatus?(order_sn: string): Promise<Told>
  /**
   * After every attempt the service is asked how the order stands, and `PaymentResult` shows it. `reports`: only when it
   * may have been paid without the service having said so.
   */
  isChecked?: boolean | 'reports'
  /** Written down for each attempt, for pages that a provider may return to. */
  wayBack?: WayBack
  /** The app has begun anew since, as behind a provider's page: what was asked for a moment ago, and how to pay it. */
  takeUp?(request: Request, method: PayMethod): void
  /** There are too few coins: the question whether to buy some comes next. */
  onShort?(): void
  /** The page where coins are bought opens without that question. */
  isLedToCoins?: boolean
  /** It has been paid. The sheet stays busy until this is done. */
  onPaid?(outcome: Outcome, order: Order): unknown
}

/** `ready`: the sheet can be used. `checking`: the service is asked. The last three are results for the person to see. */
export type Stage = 'ready' | 'paying' | 'checking' | 'paid' | 'failed' | 'unfinished'

const RESULT_DELAY_MS = 1000
const LOOK_AGAIN_MS = 3000
/** People who come back from paying within this time find what they had chosen. Later they choose anew. */
const AWAY_MS = 1_800_000
const startedAt = Date.now()
/** Where the service does not say how an order stands, the word of whoever took the payment counts. */
const words: Partial<Record<Outcome, number>> = {
  ...{ paid: PayStatus.Paid, free: PayStatus.Paid, reported: PayStatus.Paid },
  ...{ unpaid: Number.NaN, cancelled: Number.NaN },
}

/**
 * One purchase is one order: until it is known to be paid, the next tap pays the same one, unless something else is asked
 * for. An attempt is busy from the tap to its end, goes on while a payment app covers the page, and belongs to whoever
 * began it.
 */
export function usePayment<Request extends object>(sheet: PaySheet<Request>) {
  const page = usePage()
  const scope = usePageScope()
  const stage = ref<Stage>('ready')
  const method = ref<PayMethod>('balance')
  /** The person has been away to pay, or an attempt has ended. */
  const hasReturned = ref(false)

  const isAt = (...stages: Stage[]) => stages.includes(stage.value)
  /** Also while they are paying: nobody asks them to stay when they leave now. */
  const hasTried = computed(() => hasReturned.value || isAt('paying'))
  /** Of the last attempt. */
  let order: Order | undefined
  /** Counts the attempts: an answer that belongs to an earlier one is dropped. */
  let attempt = 0

  async function pay(code: PayMethod, request: Request): Promise<Outcome | undefined> {
    if (!isAt('ready')) return
    const isCurrent = begin('paying', code)
    try {
      const own = await findOrder(request, isCurrent)
      if (!own) return
      openPayments.add(sheet.name, { ...own, method: code, isTold: false })
      if (sheet.wayBack) handOver(own, code, sheet.wayBack)
      const outcome = own.isFree ? 'free' : await payBy(code, own, sheet.readStatus)
      if (['short', 'unsent', 'unpaid', 'cancelled'].includes(outcome)) openPayments.noteUnpaid(own)
      if (isCurrent()) await conclude(outcome, own, isCurrent)
      return outcome
    } finally {
      if (isCurrent() && isAt('paying')) close()
    }
  }

  function begin(next: Stage, code: PayMethod) {
    const own = ++attempt
    stage.value = next
    if (next === 'checking') hasReturned.value = true
    method.value = code
    return () => own === attempt
  }

  async function findOrder(request: Request, isCurrent: () => boolean) {
    // The connection's id changes by itself, and does not make it another order.
    const text = JSON.stringify({ price: sheet.price?.(), ...request, client_id: undefined })
    const known = openPayments.get(sheet.name)
    order = known
    if (known && known.request !== text) {
      // It may differ only because the former order was paid, and took its coupon along. One that was told as unpaid is
      // asked about once: if the service does not say, the same can still be bought.
      if (known.isTold) await lookAgain()
      else if (sheet.readStatus && !(await isUnpaid(known, isCurrent))) return
      if (!isCurrent()) return
      order = undefined
    }
    const placed = order ?? (await sheet.placeOrder(request, method.value))
    if (!placed || !isCurrent()) return
    order = placed
    return { ...placed, request: text }
  }

  async function conclude(outcome: Outcome, own: Order, isCurrent: () => boolean) {
    if (isUnsure(outcome)) return check(own, isCurrent, outcome)
    if (outcome === 'returned') return findOut(own, isCurrent, '支付失败，请重新支付')
    if (outcome === 'short') {
      sheet.onShort?.()
      await (sheet.isLedToCoins ? page.push(COINS) : offerCoins(page))
    } else if (outcome === 'refused') openPayments.remove(own)
    else if (outcome === 'unpaid') showToast('支付失败!')
    else if (outcome === 'cancelled') showToast('取消支付')
    else if (outcome === 'unheard') tellUnheard()
    else if (outcome !== 'unsent') await succeed(outcome, own)
  }

  const isUnsure = (outcome: Outcome) =>
    sheet.isChecked === 'reports'
      ? outcome === 'reported' || outcome === 'unheard'
      : sheet.isChecked && !['short', 'refused', 'unsent'].includes(outcome)

  /** The order is paid, whether the provider or the service said so first: it is forgotten, and the sheet leads on. */
  async function succeed(outcome: Outcome, own: Order) {
    hasReturned.value = true
    order = undefined
    openPayments.remove(own)
    endHandOver()
    if (sheet.isChecked) stage.value = 'paid'
    await sheet.onPaid?.(outcome, own)
  }

  async function check(own: Order, isCurrent: () => boolean, outcome: Outcome) {
    stage.value = 'checking'
    hasReturned.value = true
    const mayBePaid = !['unpaid', 'returned', 'cancelled'].includes(outcome)
    const status = (await ask(own, isCurrent, mayBePaid ? PATIENCE_MS : 0)) ?? words[outcome]
    if (isCurrent()) await new Promise((done) => setTimeout(done, RESULT_DELAY_MS))
    if (!isCurrent()) return
    if (status === PayStatus.Paid) return succeed('paid', own)
    if (status === undefined) return leaveOpen()
    openPayments.noteUnpaid(own)
    endHandOver()
    stage.value = status === PayStatus.Failed ? 'failed' : 'unfinished'
  }

  async function ask({ order_sn }: Order, isCurrent: () => boolean, patience = PATIENCE_MS) {
    await underway.get(order_sn)
    return askUntilKnown(async () => sheet.readStatus?.(order_sn), isCurrent, patience, pause)
  }

  /** It stays unknown whether the order is paid: the next tap pays the same one. */
  function leaveOpen() {
    tellUnheard()
    close()
  }

  /** Waits between two questions to the service. `wake` ends it when something may have changed. */
  const pause = (ms: number) =>
    new Promise<void>((resolve) => {
      wake = resolve
      setTimeout(resolve, ms)
    })
  let wake = () => {}

  /** The service has announced a payment without naming the order, or the person is back: asks about this one. */
  function askAgain() {
    wake()
    // A provider's app may have opened only after the attempt had ended, and been paid there.
    const isLeftOpen = () => page.isTop() && order && openPayments.has(order)
    return (isAt('ready') ? isLeftOpen() : sheet.isChecked) && lookAgain()
  }

  /** Asks in the background, while the sheet can be used. */
  async function lookAgain() {
    const own = order
    const isAskable = () => order === own && !isAt('checking', 'paid')
    if (!own || !isAskable()) return
    const status = await sheet.readStatus?.(own.order_sn)
    if (status === PayStatus.Closed) openPayments.remove(own)
    if (status !== PayStatus.Paid || !isAskable()) return
    // A sheet that shows no result is busy until it has led on: the next tap would buy the same once more.
    const isCurrent = begin(sheet.isChecked ? stage.value : 'checking', method.value)
    if (sheet.wayBack) handOver(own, method.value, sheet.wayBack)
    await succeed('paid', own)
    if (isCurrent() && isAt('checking')) close()
  }

  scope.listen('payService_pay', askAgain)
  scope.own(network.onChange(() => network.isConnected && !isAt('ready') && askAgain()))
  scope.interval(() => isAt('failed', 'unfinished') && page.visible.value && askAgain(), LOOK_AGAIN_MS)
  onShow(askAgain)

  /** The page was left or reloaded before the result was known: that is found out first. */
  onLoad(() => {
    const left = openPayments.get(sheet.name)
    if (!left) return
    order = left
    if (left.since < startedAt && Date.now() - left.since < AWAY_MS)
      sheet.takeUp?.(JSON.parse(left.request), left.method)
    if (!sheet.readStatus || left.isTold) return
    if (sheet.wayBack) handOver(left, left.method, sheet.wayBack)
    const wasAway = storage.get('window_paying') === left.order_sn && takeReturn()
    return findOut(left, begin('checking', left.method), wasAway ? '未完成支付' : undefined)
  })

  /** The person may have paid on a provider's page: asks the service, and tells them if they have not. */
  async function findOut(own: Order, isCurrent: () => boolean, failure?: string) {
    stage.value = 'checking'
    if ((await isUnpaid(own, isCurrent)) && failure) showToast(failure)
    if (isCurrent() && isAt('checking')) close()
  }

  /** Asks about an order that was left open. If it is paid, or nobody says how it stands, the person is told. */
  async function isUnpaid(own: Order, isCurrent: () => boolean) {
    const status = await ask(own, isCurrent)
    if (!isCurrent()) return false
    if (status === PayStatus.Paid) await succeed('paid', own)
    else if (status === undefined) tellUnheard()
    else {
      if (status === PayStatus.Closed) openPayments.remove(own)
      else openPayments.noteUnpaid(own)
      return true
    }
    return false
  }

  /** The person has seen the result. */
  function close() {
    stage.value = 'ready'
    endHandOver()
  }

  /** The person has changed. The stored order stays: its buyer may sign in again, and must not pay twice. */
  function abandon() {
    attempt++
    order = undefined
    hasReturned.value = false
    stage.value = 'ready'
    wake()
  }
  watch(() => $user.userinfo.id, abandon, { flush: 'sync' })
  scope.own(tellInSheet(sheet.name, ask))
  scope.own(() => {
    // Coins go their way without the page: nobody has to wait for them.
    if (isAt('paying') && method.value === 'balance') hideLoading()
    if (!isAt('ready')) endHandOver()
    abandon()
  })

  return { stage, method, hasTried, pay, close }
}

const COINS = 'pages/module_my/skype'

export async function offerCoins(page: ReturnType<typeof usePage>) {
  const isWanted = await page.showModal({ title: '温馨提示', content: '余额不足', confirmText: '去充值' })
  if (isWanted) await page.push(COINS)
}
