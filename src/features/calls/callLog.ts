import { api } from '@/common/api'
import { askInBackground } from '@/common/api/endpoint'
import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'

/** Tells the service the steps of one call while it asks for them, so that a fault can be found. Nothing secret goes in. */
export const callLog =
  (room_name: string, order_id = room_name) =>
  (name: string, ...data: unknown[]) => {
    if (!$user.debug) return
    const client = { client_id: connectionId(), client_type: $user.message_type }
    askInBackground(api.POSTCREATEFRONTLOG, { name, room_name, order_id, ...client, data })
  }
