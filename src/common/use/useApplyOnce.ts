import type { Answer, Reply } from '@/common/api/reply'
import { loginModal } from '@/common/user/account'
import { dropDraft } from '@/common/user/drafts'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'

interface Application<Fields> {
  /** What it is for. While nothing has been heard of one, the phone remembers it under this name. */
  name: string
  /** How many the person has made so far, by the list in which this one will stand. Nothing when that did not come. */
  count(): Promise<number | undefined>
  /** There can only be one: whoever finds it in the list has applied. */
  isSingle?: boolean
  /** What tells one application from the next; without it all its fields do. */
  about?(fields: Fields): unknown
  send(fields: Fields): Promise<Answer>
}

const accepted: Reply = { code: 1, msg: '', data: {} }
const unclear: Reply = { code: 0, msg: '还不知道是否已提交成功，请稍后再点一次确认' }
export const earlier: Reply = { code: 0, msg: '上一次已提交成功，请核对后再提交' }

/** Those on their way. Whoever goes back and begins anew must not send another one meanwhile. */
const underway = new Map<string, Promise<Answer>>()

/**
 * For an application for money, which must not go out twice: when no answer comes, its list tells what has become of it,
 * also after the page or the app was closed.
 * As part of a form: `useForm({ send: apply })`; elsewhere within `useOneAtATime`, with `hasSucceeded`.
 */
export function useApplyOnce<Fields>({ name, count, isSingle, about = (fields) => fields, send }: Application<Fields>) {
  const key = `application_${name}` as const

  async function attempt(fields: Fields): Promise<Answer> {
    const subject = JSON.stringify(about(fields))
    const before = await count()
    /** Nothing has been heard of it. */
    const open = storage.get(key)
    if (before === undefined) return unlessSignedOut(open ? unclear : null)
    if (isSingle && before) return accepted
    if (open && before > open.before) {
      storage.remove(key)
      return open.subject === subject ? accepted : earlier
    }

    storage.set(key, { before, subject })
    const reply = await send(fields)
    if (reply === null) {
      const now = await count()
      if (now === undefined) return unlessSignedOut(unclear)
      // The service may still take its time.
      if (now <= before) return null
    }
    dropDraft(key)
    return reply ?? accepted
  }

  return {
    /** A success also when only the list knows of it. */
    async apply(fields: Fields): Promise<Answer> {
      if (!session.token && !(await loginModal())) return false
      // One after another, however many wait for the first.
      for (let other = underway.get(key); other; other = underway.get(key)) {
        const answer = await other
        if (answer && answer.code === accepted.code) return earlier
      }
      const own = attempt(fields)
      underway.set(key, own)
      return own.finally(() => underway.delete(key))
    },
  }
}

/** Whose session has ended is led to the log-in, and need not hear more. */
const unlessSignedOut = (answer: Answer) => (session.token ? answer : false)
