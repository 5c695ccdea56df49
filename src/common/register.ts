import type { AppEvents as Events } from './events'
import type { PagePath as Path } from './routes'
import type { StorageKeys as Keys } from './storageKeys'

declare module '@/platform/register' {
  // Names of the runtime's own types would win in here, hence the other ones.
  interface Register {
    page: Path
    events: Events
    storage: Keys
  }
}
