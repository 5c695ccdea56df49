import { reactive, toRaw } from 'vue'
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
  /** Takes out a text that is saved after all: the app was closed before the reply, or the reply got lost. */
  drop(mid: number, content: string): void
}

const drafts = new Map<string, Draft>()

/**
 * What a person has written in a conversation and the service does not have yet. It outlives the page, and in the
 * phone's store the app. A log-out clears that store, and all of this with it.
 */
export function openDraft(mark_id: string): Draft {
  const isKept = storage.get(keyOf(mark_id)) !== undefined
  const draft = (isKept && drafts.get(mark_id)) || createDraft(mark_id)
  drafts.set(mark_id, draft)
  return draft
}

const keyOf = (mark_id: string) => `chatInput${mark_id}` as const
const doubtKeyOf = (mark_id: string) => `chatInput_sentAfter${mark_id}` as const

function createDraft(mark_id: string): Draft {
  const key = keyOf(mark_id)
  const doubtKey = doubtKeyOf(mark_id)
  const state = reactive({
    text: String(storage.get(key) ?? ''),
    /** On their way to the service, in the order of sending. */
    unsent: [] as { text: string; newest?: number }[],
  })
  /** The front part of the input that failures have put back. */
  let returned = ''
  /** What stands in the input may have been saved after this message. */
  let savedAfter = storage.get(doubtKey)

  function keep() {
    const all = join(...state.unsent.map(({ text }) => text), state.text)
    put(key, all || undefined)
    put(doubtKey, all ? (state.unsent[0]?.newest ?? savedAfter) : undefined)
  }

  const draft: Draft = {
    get text() {
      return state.text
    },
    set text(text) {
      state.text = text
      keep()
    },

    take(newest) {
      const sending = { text: state.text.trim(), newest }
      state.unsent.push(sending)
      state.text = returned = ''
      savedAfter = undefined
      keep()

      return (isSent) => {
        const isSignedOut = storage.get(key) === undefined || drafts.get(mark_id) !== draft
        state.unsent = state.unsent.filter((other) => toRaw(other) !== sending)
        if (isSignedOut) return
        if (!isSent) {
          giveBack(sending.text)
          savedAfter ??= newest
        }
        keep()
      }
    },

    drop(mid, content) {
      if (savedAfter === undefined || mid <= Number(savedAfter)) return
      const text = toPlainText(content)
      const place = `\n${state.text}\n`.indexOf(`\n${text}\n`)
      if (place < 0) return
      savedAfter = mid
      draft.text = join(state.text.slice(0, Math.max(0, place - 1)), state.text.slice(place + text.length + 1))
    },
  }
  return draft

  function giveBack(text: string) {
    const isInFront = returned !== '' && state.text.startsWith(returned)
    const since = isInFront ? state.text.slice(returned.length).replace(/^\n/, '') : state.text
    returned = isInFront ? join(returned, text) : text
    state.text = join(returned, since)
  }
}

function put(key: ReturnType<typeof keyOf>, value: string | number | undefined) {
  if (value === undefined) storage.remove(key)
  else storage.set(key, value)
}

const join = (...texts: string[]) => texts.filter(Boolean).join('\n')
