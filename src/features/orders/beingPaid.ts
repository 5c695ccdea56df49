import { reactive, watch } from 'vue'

const orders = reactive(new Set<string>())

/** Orders that are in a payment sheet, or were paid in one: they are not closed when their time to pay is over. */
export const beingPaid = {
  has: (order_id: string) => orders.has(order_id),
  add: (order_id: string) => void orders.add(order_id),
  /** The sheet was left, and nothing is known to be paid. */
  release: (order_id: string) => void orders.delete(order_id),

  untilReleased: (order_id: string) =>
    new Promise<void>((resolve) => {
      const stop = watch(
        () => orders.has(order_id),
        () => {
          stop()
          resolve()
        },
      )
    }),
}
