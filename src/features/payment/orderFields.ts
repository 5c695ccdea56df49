import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'

/** Who orders, and from where: the same for whatever is bought. */
export const orderFields = () => ({
  client_type: $user.message_type || 0,
  client_id: $store.client_id || $user.client_id || storage.get('client_id') || '',
  me_content: '',
})
