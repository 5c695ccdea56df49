import { reactive } from 'vue'

export type NetworkType = 'wifi' | 'cellular' | 'unknown' | 'none'

const listeners = new Set<() => void>()

/** Android tells how it is connected, iPhones and computers don't. */
const { connection } = navigator as { connection?: EventTarget & { type?: string } }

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
  if (navigator.onLine === false) return 'none'
  const type = connection?.type
  return type === 'wifi' || type === 'cellular' ? type : 'unknown'
}

const follow = () => setNetwork(currentType())
for (const name of ['online', 'offline']) window.addEventListener(name, follow)
if (connection?.type) connection.addEventListener('change', follow)
