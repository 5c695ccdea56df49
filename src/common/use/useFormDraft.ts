import { watch } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { dropDraft, isAwaited } from '@/common/user/drafts'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'
import { useSending } from './useSending'

interface Options {
  /** With a name the draft outlives the page and the app. */
  name?: string
  /** Reads what the service holds, for `fill`. Without it the form begins at once. */
  load?(): unknown
  /** Another page has sent it: what stands around it here is older. */
  onSentElsewhere?(): unknown
}

/**
 * What somebody fills in, from the first change until the service has taken it or they give it up. It is there again
 * for this person only. For a form that is sent, `useForm` does all this.
 *
 * While one page sends it, it is blank on every other one: there it is empty once it has arrived, and after a failure all
 * is there again.
 */
export function useFormDraft<Values extends object>(values: Values, { name, load, onSentElsewhere }: Options = {}) {
  const key = name && (`formDraft_${name}` as const)
  const blank = copy(values)
  /** As the service holds it. What differs has been changed by the person. */
  let known: Values | undefined
  let owner = session.userinfo.id
  const { isElsewhere, send } = useSending(key)

  function findChanges() {
    if (!known) return {}
    const before = known
    return pick(copy(values), (part, value) => !isSame(value, before[part]))
  }

  /** Whether the writer is still signed in: an answer may come after they, or their page, have gone. */
  const isOwn = () => session.token !== '' && session.userinfo.id === owner

  function keep() {
    if (!key || !known || !isOwn() || isElsewhere.value) return
    const changes = findChanges()
    if (Object.keys(changes).length) storage.set(key, changes)
    else storage.remove(key)
  }
  watch(values, keep, { deep: true })

  /** What the person has written stays. What the service lacks is blank. */
  function fill(given: Partial<Values> = {}) {
    const isLacking = (part: keyof Values) => part in given && given[part] === undefined
    const loaded = { ...given, ...pick(blank, isLacking) }
    const changes = findChanges()
    const isFree = (part: keyof Values) => part in values && !(part in changes)
    const news = pick(copy(loaded), isFree)
    const kept = (key && session.token && !isElsewhere.value && storage.get(key)) || {}
    known = { ...(known ?? copy(values)), ...copy(loaded) }
    Object.assign(values, news, pick(kept as Partial<Values>, isFree))
  }

  function reset() {
    Object.assign(values, copy(blank))
    known = undefined
    if (load) load()
    else fill()
  }
  if (!load) fill()
  watch(
    isElsewhere,
    (isNow) => {
      reset()
      if (!isNow) onSentElsewhere?.()
    },
    { flush: 'sync' },
  )

  // The writer finds their words after a new log-in, also on a page that stayed open. Others find an empty form.
  watch(
    () => session.userinfo.id,
    (id) => {
      if (!id) return
      if (owner && owner !== id) reset()
      else if (known) fill()
      owner = id
      keep()
    },
    { flush: 'sync' },
  )

  function settle(taken: Values) {
    known = taken
    keep()
    // The writer's session has ended, and the draft was put aside for them: it has been sent, so it goes.
    if (key && !session.token && isAwaited(owner)) dropDraft(key)
  }

  const sendAndKeep = <Result>(run: () => Promise<Result>) =>
    send(async () => {
      keep()
      try {
        return await run()
      } finally {
        keep()
      }
    })

  /** For sending the present words. Call the result once the service has them: it keeps what was written since. */
  function take() {
    const taken = copy(values)
    return () => settle(taken)
  }

  return {
    fill,
    isElsewhere,

    /** Sends what stands there now, and tells whether the service has taken it. If not, the person knows why. */
    save: (ask: () => Promise<Answer>) =>
      sendAndKeep(async () => {
        const letGo = take()
        const isTaken = hasSucceeded(await ask())
        if (isTaken) letGo()
        return isTaken
      }),

    /** Around whatever else sends it. What has become of the words by its end counts, although their page may be gone. */
    send: sendAndKeep,
    take,

    isChanged: () => Object.keys(findChanges()).length > 0,

    /**
     * For each show of a page that is no form. Another page may have changed or sent the words, and after the end of a
     * session another person may look at them. Words that were written without a session stay.
     */
    catchUp() {
      if (!key || !known || isElsewhere.value) return
      if (session.token) Object.assign(values, copy(known), storage.get(key))
      else if (owner) Object.assign(values, copy(known))
      if (!session.token) owner = undefined
    },
    /** The person does not want to keep it. */
    giveUp: () => settle(copy(values)),
  }
}

/** Reads through references too, so that files on their way count as the paths that they get. */
function copy<Values extends object>(values: Values) {
  const parts = Object.entries(values).map(([part, value]) => [part, value && JSON.parse(JSON.stringify(value))])
  return Object.fromEntries(parts) as Values
}

/** A number is the same as it was typed, and 1 is on. */
const toText = (value: unknown) => (['number', 'boolean'].includes(typeof value) ? `${Number(value)}` : value)
const isSame = (one: unknown, other: unknown) => JSON.stringify(toText(one)) === JSON.stringify(toText(other))

function pick<Values extends object>(values: Values, isWanted: (part: keyof Values, value: unknown) => boolean) {
  const parts = Object.entries(values).filter(([part, value]) => isWanted(part as keyof Values, value))
  return Object.fromEntries(parts) as Partial<Values>
}
