import { type Shaped, shape } from '@/common/api/shape'
import { introduce } from '@/features/chat/introduction'
import { Layer, openChat } from '@/features/chat/openChat'

/** Somebody looked at one's profile. */
export const Visitor = shape({
  fans_id: 'id',
  name: 'text',
  img: 'text',
  sock_online: 'number',
  /** Of a listener: takes orders. */
  online_state: 'number',
  /** Seconds. */
  create_timestamp: 'count',
  /** 1 when the visit has been seen. */
  status: 'number',
})
export type Visitor = Shaped<typeof Visitor>

/** The listener writes to a visitor, all of whose visits count as seen from now on. */
export function answer({ fans_id, name, img }: Visitor, list: Visitor[]) {
  for (const visit of list) if (visit.fans_id === fans_id) visit.status = 1
  introduce(fans_id, name, img)
  return openChat(fans_id, { layer: Layer.Visitors })
}
