import { api } from '@/common/api'
import { type Answer, holdsAnything } from '@/common/api/reply'
import { readAs, type Shape } from '@/common/api/shape'
import { storage } from '@/platform/storage'

/** How an order stands with the service. */
export const PayStatus = { Failed: 0, Paid: 1, Closed: -1 } as const
/** The service may hear of a payment later than the person. */
export const PATIENCE_MS = 3000
export const ASK_AGAIN_MS = 600
const RETRY_MS = 3000
const MOST_REFUSALS = 3
/** As lists of orders count. */
const CLOSED = 0
/** What is no listener's service stands under its own name in the answer. */
const OTHERS = [
  'exam_order',
  'teacher_train',
  'teacher_order',
  'rec_logo',
  'teacher_proof',
  'course_order',
  'promotion_order',
]

/** A `PayStatus`, or another number: not completed. Null when nothing was heard, undefined when the service did not say. */
export type Told = number | null | undefined

export async function readOrderStatus(order_id: string, kind?: number): Promise<Told> {
  const order = await readDetails(
    order_id,
    { pay_status: 'number', status_code: 'number', button: { payment: 'flag' } },
    kind,
  )
  if (!order) return order
  const { pay_status, status_code, button } = order
  // Not every kind of order calls the same thing 1: what can still be paid is unpaid.
  if (pay_status === PayStatus.Paid) return button?.payment ? Number.NaN : pay_status
  return status_code === CLOSED ? PayStatus.Closed : pay_status
}

/** An order of any kind, as the service knows it. Null when nothing was heard, undefined when it did not say. */
export async function readDetails<const S extends Shape>(order_id: string, order: S, type?: number) {
  const source = storage.get('qssetupSource') ? 'baidu_agent' : undefined
  const reply = await api.POSTUSERORDERDETAILS({ order_id, type, source }, { order_data: { order: 'raw' } })
  if (reply === null) return null
  const data: Record<string, unknown> & typeof reply.data = reply.data ?? {}
  const records = [data.order_data?.order, ...OTHERS.map((kind) => data[kind])]
  // The other kinds may come empty.
  return readAs(order, records.find(holdsAnything))
}

/** The same where the service tells it in other words. */
export function toStatus<Data>(reply: Answer<Data>, isPaid: (data: Data) => boolean): Told {
  if (reply === null) return null
  return reply.data && (isPaid(reply.data) ? PayStatus.Paid : Number.NaN)
}

/** Asks until the order is paid, or still unpaid after `patience`. Undefined after several refusals to say. */
export async function askUntilKnown(
  readStatus: () => Promise<Told>,
  isAwaited: () => boolean,
  patience = PATIENCE_MS,
  pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms)),
) {
  const end = Date.now() + patience
  let refusals = 0
  while (isAwaited()) {
    const status = await readStatus()
    if (status === PayStatus.Paid || (typeof status === 'number' && Date.now() >= end)) return status
    if (status === undefined && ++refusals === MOST_REFUSALS) return
    await pause(typeof status === 'number' ? ASK_AGAIN_MS : RETRY_MS)
  }
}
