import type { Answer } from '@/common/api/reply'
import { session } from './state'

/** Drops an answer that comes after the person has signed out, or after another one has signed in. */
export async function whileSignedIn<Data>(answer: Promise<Answer<Data>>): Promise<Answer<Data>> {
  const { token } = session
  const reply = await answer
  return session.token === token && reply
}
