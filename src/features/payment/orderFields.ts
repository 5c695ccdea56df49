import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'

/** Who orders, and from where: the same for whatever is bought. */
export const orderFields = () => ({
  client_type: $user.message_type || 0,
  client_id: connectionId(),
  me_content: '',
})
