import { reactive } from 'vue'
import { storage } from '@/platform/storage'

export interface Draft {
  /** What stands in the input. Reactive. */
  text: string
  /**
   * Empties the input for sending. The result is told how it ended: after a failure the text comes back,
   * before what was typed since.
   */
  take(): (isSent: boolean) => void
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

function createDraft(mark_id: string): Draft {
  const key = keyOf(mark_id)
  const state = reactive({
    text: String(storage.get(key) ?? ''),
    /** On their way to the service, in the order of sending. */
    unsent: [] as string[],
  })
  /** The front part of the input that failures have put back. */
  let returned = ''

  function keep() {
    const all = join(...state.unsent, state.text)
    if (all) storage.set(key, all)
    else storage.remove(key)
  }

  const draft: Draft = {
    get text() {
      return state.text
    },
    set text(text) {
      state.text = text
      keep()
    },

    take() {
      const text = state.text
      state.unsent.push(text)
      state.text = returned = ''
      keep()

      return (isSent) => {
        const isSignedOut = storage.get(key) === undefined || drafts.get(mark_id) !== draft
        state.unsent.splice(state.unsent.indexOf(text), 1)
        if (isSignedOut) return
        if (!isSent) giveBack(text)
        keep()
      }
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

const join = (...texts: string[]) => texts.filter(Boolean).join('\n')
