import type { Answer, Reply } from '@/common/api/reply'
import { loginModal } from '@/common/user/account'
import { dropDraft } from '@/common/user/drafts'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'

interface Application<Fields> {
  /** A name for the application. The phone remembers one that got no answer under it. */
  name: string
  /**
   * How many such applications the service lists. Undefined when the list did not come. `before`: what this gave before
   * the one that got no answer.
   */
  count(before?: number): Promise<number | undefined>
  /** There can only be one application: if the list has it, it has arrived. */
  isSingle?: boolean
  /** What tells one application from the next; all its fields when absent. */
  about?(fields: Fields): unknown
  send(fields: Fields): Promise<Answer>
}

const accepted: Reply = { code: 1, msg: '', data: {} }
const unclear: Reply = { code: 0, msg: '还不知道是否已提交成功，请稍后再点一次确认' }
export const earlier: Reply = { code: 0, msg: '上一次已提交成功，请核对后再提交' }

/** Whoever has none yet may be refused the list. Between 0 and 1, so that it differs from a list that tells 0. */
const REFUSED = 0.5

/** For `count`: how many are `told` in a reply. To whoever was told a number before, a refusal says nothing. */
export const toldOrNone = (reply: Answer, told: number | undefined, before = REFUSED) =>
  told ?? (reply === null || before !== REFUSED ? undefined : REFUSED)

/** Applications on their way, by name: a person who goes back and begins anew must not send another one meanwhile. */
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
    /** An earlier application that got no answer. */
    const open = storage.get(key)
    const before = await count(open?.before)
    if (before === undefined || !session.token) return unlessSignedOut(open ? unclear : null)
    if (isSingle && before) return accepted
    if (open && before > open.before) {
      storage.remove(key)
      return open.subject === subject ? accepted : earlier
    }

    storage.set(key, { before, subject })
    const reply = await send(fields)
    if (reply === null) {
      const now = await count(before)
      if (now === undefined) return unlessSignedOut(unclear)
      // It may still arrive, and stays remembered.
      if (now <= before) return null
    }
    dropDraft(key)
    return reply ?? accepted
  }

  return {
    /** Nothing was heard of the last one: the next `apply` finds out what has become of it. */
    isUnheard: () => storage.get(key) !== undefined,

    /** Sends the application. It is also a success when no answer came but the list has it. */
    async apply(fields: Fields): Promise<Answer> {
      if (!session.token && !(await loginModal())) return false
      // One after another: several may have waited for the first to end.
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

/** A person whose session has ended is led to the log-in, and needs no other message. */
const unlessSignedOut = (answer: Answer) => (session.token ? answer : false)
