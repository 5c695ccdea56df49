import { reactive, watch } from 'vue'

/** Orders that lie in a payment sheet of any page, or have been paid in one. */
const orders = reactive(new Set<string>())

/** Whatever ends in the meantime, such as the time to pay, must not end these. */
export const beingPaid = {
  add: (order_id: string) => void orders.add(order_id),
  /** The sheet was left, and nothing was paid. */
  release: (order_id: string) => void orders.delete(order_id),

  /** Resolves once the order lies in no sheet any more; never when it has been paid. */
  untilFree: (order_id: string) =>
    new Promise<void>((resolve) => {
      const stop = watch(
        () => orders.has(order_id),
        (isPaying) => {
          if (isPaying) return
          resolve()
          queueMicrotask(() => stop())
        },
        { immediate: true, flush: 'sync' },
      )
    }),
}
