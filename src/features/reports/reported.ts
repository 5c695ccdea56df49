import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'

const Reported = shape({ user: { nickname: 'text', number: 'text', headimg: 'text' }, is_black: 'flag' })
export type Reported = Shaped<typeof Reported>

export const unknownPerson = { nickname: '匿名用户', number: '', headimg: '' }

/** Whom a report is about; without a name for whoever reports something anonymous. */
export async function readReported(reported_uid: string, isAnonymous: unknown): Promise<Reported | undefined> {
  const reply = await api.POSTREPORTUSERDATA({ reported_uid }, Reported)
  if (!reply?.data) return
  return isAnonymous ? { ...reply.data, user: unknownPerson } : reply.data
}
