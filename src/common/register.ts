import type { AppEvents as Events } from './events'
import type { PagePath as Path, PageQueries as Queries } from './routes'
import type { StorageKeys as Keys } from './storageKeys'

declare module '@/platform/register' {
  // Names of the runtime's own types would win in here, hence the other ones.
  interface Register {
    page: Path
    queries: Queries
    events: Events
    storage: Keys
  }
}
