import type { Answer, Reply } from '@/common/api/reply'
import { onShow, usePage } from '@/platform/pages/page'
import { leavePage } from './leavePage'

interface Application<Fields> {
  /** How many the person has made so far, by the list in which this one will stand. Nothing when that did not come. */
  count(): Promise<number | undefined>
  send(fields: Fields): Promise<Answer>
}

const accepted: Reply = { code: 1, msg: '', data: {} }
const unclear: Reply = { code: 0, msg: '还不知道申请是否已提交，请稍后再点一次确认' }

/**
 * For an application for money, which must not go out twice: when no answer comes, its list tells what has become of it.
 * As part of a form: `useForm({ send: apply, onTaken: leave })`; elsewhere within `useOneAtATime`, with `hasSucceeded`.
 */
export function useApplyOnce<Fields>({ count, send }: Application<Fields>) {
  const page = usePage()
  /** Before the application that nothing has been heard of. */
  let before: number | undefined
  let isUnclear = false
  let isLeaving = false
  let go: (() => void) | undefined

  async function findOut(): Promise<Answer> {
    const now = await count()
    isUnclear = now === undefined
    if (now === undefined) return unclear
    return wasTaken(now) ? accepted : null
  }

  function wasTaken(now: number) {
    if (before === undefined || now <= before) return false
    before = undefined
    return true
  }

  onShow(() => go?.())

  return {
    /** A success also when only the list knows of it. */
    async apply(fields: Fields): Promise<Answer> {
      if (isUnclear) return findOut()
      const now = await count()
      if (now === undefined) return null
      // The service may have taken its time.
      if (wasTaken(now)) return accepted
      before = now
      const reply = await send(fields)
      if (reply === null) return findOut()
      before = undefined
      return reply
    },

    /** "Toast, then back": at the next show, when a call has covered the page by then. Ends once the page has gone. */
    async leave(ms = 1000) {
      if (isLeaving) return
      isLeaving = true
      await new Promise((done) => setTimeout(done, ms))
      if (!page.isTop())
        await new Promise<void>((done) => {
          go = done
        })
      go = undefined
      await leavePage()
    },
  }
}
