import { store } from '@/common/store/state'
import { storage } from '@/platform/storage'
import { session } from './state'

/** Tells the service by which connection this phone can be reached. Empty before the first. */
export const connectionId = () => store.client_id || session.client_id || storage.get('client_id') || ''
