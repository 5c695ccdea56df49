import type { AppEvents } from './events'
import type { PagePath } from './routes'
import type { StorageKeys } from './storageKeys'

declare module '@/platform/register' {
  interface Register {
    page: PagePath
    events: AppEvents
    storage: StorageKeys
  }
}
