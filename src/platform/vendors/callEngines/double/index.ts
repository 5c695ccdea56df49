import { Engine } from '@/platform/vendors/callEngines/engine/engine'
import type { CallEngines } from '..'
import * as devices from './devices'
import { WindowStay } from './stay'

/** What each vendor says when the service has taken one out of the room. */
const REMOVED = { netease: 30207, qiniu: 'KICKED_OUT', tencent: 1 }

/** Windows on this machine really hear and see each other; the local service shows them the way. */
export const callEngines: CallEngines = {
  isAvailable: async () => true,
  prepare: async () => {},
  create: async (vendor, _settings, listeners) =>
    new Engine(listeners, devices, (surroundings) => new WindowStay(surroundings, REMOVED[vendor])),
}
