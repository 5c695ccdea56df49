import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'

const Signature = shape({
  id: 'id',
  src: 'text',
  img: 'text',
  name: 'text',
  /** When it was recorded. */
  time: 'text',
  /** Seconds. */
  vtime: 'count',
})
export type Signature = Shaped<typeof Signature>

/** Nothing while they could not be read. `voice_id` is the one that people hear. */
export async function readSignatures() {
  const reply = await api.POSTUSERVOICELIST({}, { list: [Signature], voice_id: 'id?' })
  return reply?.data?.list && { list: reply.data.list, voice_id: reply.data.voice_id }
}
