import { Engine } from '@/platform/vendors/callEngines/engine/engine'
import type { Stay, Surroundings } from '@/platform/vendors/callEngines/engine/stay'
import type { CallEngines, CallVendor } from '..'
import { devices } from './devices'

// biome-ignore lint/suspicious/noExplicitAny: each vendor reads settings of its own
type OpenStay = (surroundings: Surroundings, settings: any) => Stay

/** Each comes only when a call on its line begins: they are large. */
const vendors: Record<CallVendor, () => Promise<OpenStay>> = {
  tencent: async () => (await import('./tencent')).openTencent,
  qiniu: async () => (await import('./qiniu')).openQiniu,
  netease: async () => (await import('./netease')).openNetease,
}

/** One line in the log is enough for each. */
const missing = new Set<CallVendor>()

/** The vendors' engines for browsers, which phones run in the app's window too. */
export function webCallEngines(hasAccount: Record<CallVendor, boolean>): CallEngines {
  return {
    async isAvailable(vendor) {
      if (hasAccount[vendor]) return 'RTCPeerConnection' in window
      if (!missing.has(vendor)) console.warn(`This build has no account for calls through ${vendor}`)
      missing.add(vendor)
      return false
    },
    prepare: async (vendor) => hasAccount[vendor] && vendors[vendor](),
    async create(vendor, settings, listeners) {
      if (!hasAccount[vendor]) return
      const openStay = await vendors[vendor]()
      return new Engine(listeners, devices, (surroundings) => openStay(surroundings, settings))
    },
  }
}
