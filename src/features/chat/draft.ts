import { reactive, toRaw } from 'vue'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'
import { toPlainText } from '@/platform/view/richText'

interface Draft {
  /** What stands in the input. Reactive. */
  text: string
  /**
   * Empties the input for sending. The result is told how it ended: after a failure the text comes back,
   * before what was typed since. `newest` is the newest message that is known to be saved.
   */
  take(newest?: number): (isSent: boolean) => void
  /** Something in the input may be saved: nobody has heard what became of it. */
  isInDoubt(): boolean
  /** Takes out a text that is saved after all: the app was closed before the reply, or the reply got lost. */
  drop(mid: number, content: string): void
}

interface Sending {
  place: number
  text: string
  newest?: number | string
}

/** Each lasts as long as its page, or as a text of it is on its way. Held any longer, it would hold the page too. */
const drafts = new Map<string, WeakRef<Draft>>()
/** With whose session the drafts above were opened. The next one reads anew what the phone's store has for it. */
let opener = ''

/**
 * What a person has written in a conversation and the service does not have yet. It outlives the page, and in the
 * phone's store the app.
 */
export function openDraft(mark_id: string): Draft {
  if (opener !== session.token) drafts.clear()
  opener = session.token
  const draft = drafts.get(mark_id)?.deref() ?? createDraft(mark_id)
  drafts.set(mark_id, new WeakRef(draft))
  return draft
}

const keyOf = (mark_id: string) => `chatInput${mark_id}` as const
const doubtKeyOf = (mark_id: string) => `chatInput_sentAfter${mark_id}` as const

function createDraft(mark_id: string): Draft {
  const { token } = session
  const key = keyOf(mark_id)
  const doubtKey = doubtKeyOf(mark_id)
  const state = reactive({
    text: String(storage.get(key) ?? ''),
    /** On their way to the service, in the order of sending. */
    unsent: [] as Sending[],
  })
  let lastPlace = 0
  /** What stands in the input may have been saved after this message. */
  let savedAfter = storage.get(doubtKey)
  /** What failures, or an earlier run, have put back. It is the front part of the input, in the order of sending. */
  let returned: Sending[] = savedAfter === undefined ? [] : [{ place: 0, text: state.text }]

  let kept = storage.get(key)

  function keep() {
    const all = join(joinAll(state.unsent), state.text) || undefined
    const isOfOtherWindow = storage.get(key) !== kept
    kept = all
    // What is sent here must not take along what is being written there.
    if (!all && isOfOtherWindow) return
    put(key, all)
    put(doubtKey, all && (state.unsent[0]?.newest ?? savedAfter))
  }

  const draft: Draft = {
    get text() {
      return state.text
    },
    set text(text) {
      state.text = text
      if (!text) savedAfter = undefined
      keep()
    },

    take(newest) {
      // What is sent once more may have been saved the first time.
      const sending = { place: ++lastPlace, text: state.text.trim(), newest: savedAfter ?? newest }
      state.unsent.push(sending)
      state.text = ''
      returned = []
      savedAfter = undefined
      keep()

      return (isSent) => {
        state.unsent = state.unsent.filter((other) => toRaw(other) !== sending)
        // Whatever the store keeps of it now is not ours to change.
        if (token !== session.token) return
        if (!isSent) {
          giveBack(sending)
          savedAfter ??= sending.newest
        }
        keep()
      }
    },

    isInDoubt: () => state.text !== '' && savedAfter !== undefined,

    drop(mid, content) {
      if (savedAfter === undefined || mid <= Number(savedAfter)) return
      const text = toPlainText(content)
      // Whoever finds a text back in the input may have typed on in its line.
      const end = returned.some((one) => one.text === text) ? '' : '\n'
      const place = `\n${state.text}\n`.indexOf(`\n${text}${end}`)
      if (place < 0) return
      savedAfter = mid
      const rest = state.text.slice(place + text.length).replace(/^\n/, '')
      draft.text = join(state.text.slice(0, Math.max(0, place - 1)), rest)
    },
  }
  return draft

  function giveBack(sending: Sending) {
    const front = joinAll(returned)
    const isInFront = front !== '' && state.text.startsWith(front)
    const since = isInFront ? state.text.slice(front.length).replace(/^\n/, '') : state.text
    returned = [...(isInFront ? returned : []), sending].sort((one, other) => one.place - other.place)
    state.text = join(joinAll(returned), since)
  }
}

const joinAll = (sendings: Sending[]) => join(...sendings.map(({ text }) => text))

function put(key: ReturnType<typeof keyOf>, value: string | number | undefined) {
  if (value === undefined) storage.remove(key)
  else storage.set(key, value)
}

const join = (...texts: string[]) => texts.filter(Boolean).join('\n')
