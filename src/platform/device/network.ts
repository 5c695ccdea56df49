import { reactive } from 'vue'

export type NetworkType = 'wifi' | 'cellular' | 'unknown' | 'none'

const listeners = new Set<() => void>()

/** Whether and how the phone is connected. Reactive. */
export const network = reactive({
  type: currentType(),
  get isConnected(): boolean {
    return this.type !== 'none'
  },

  /** Returns what ends the subscription. */
  onChange(listener: () => void) {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },
})

export function setNetwork(type: NetworkType) {
  if (type === network.type) return
  network.type = type
  for (const listener of [...listeners]) listener()
}

function currentType(): NetworkType {
  return navigator.onLine === false ? 'none' : 'unknown'
}

for (const name of ['online', 'offline']) window.addEventListener(name, () => setNetwork(currentType()))
