import { $store } from './store'
import { TOOLS } from './tools'
import { $noMultipleClicks } from './tools/noMultipleClicks'
import { $user } from './user'

/** What every template reaches by name, without an import. */
export const shared = { $store, TOOLS, $user, $noMultipleClicks }

type Shared = typeof shared

declare module 'vue' {
  interface ComponentCustomProperties extends Shared {}
}
