import { events } from '@/platform/events'
import { $store } from './store'
import { $user } from './user'

/** Restores the session and watches over it from now on. Runs once, before the first page. */
export function launch() {
  events.on('tuichuToken', () => $store.Close())
  $user.__init()
}
