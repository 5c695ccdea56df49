import type { Answer } from '@/common/api/reply'
import { session } from './state'

/** An answer that arrives after the person has left, or another one has come, is nobody's business any more. */
export async function whileSignedIn<Data>(answer: Promise<Answer<Data>>): Promise<Answer<Data>> {
  const { token } = session
  const reply = await answer
  return session.token === token && reply
}
