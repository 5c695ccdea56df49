import { computed, shallowReactive, shallowRef } from 'vue'

interface Notice {
  kind: 'toast' | 'loading'
  title: string
  /** `success` shows a tick, `none` nothing, any other text is the address of a picture. */
  icon: string
  /** Keeps taps from what lies beneath. */
  mask: boolean
}

interface ModalDialog {
  id: number
  kind: 'modal'
  title: string
  content: string
  confirmText: string
  cancelText: string
  showCancel: boolean
  /** Ends the question, without an answer. */
  signal?: AbortSignal
  answer: (isConfirmed?: boolean) => void
}

interface ActionsDialog {
  id: number
  kind: 'actions'
  items: string[]
  answer: (index: number) => void
}

type Dialog = ModalDialog | ActionsDialog

const TOAST_MS = 1500

/** The one short message on the screen. A newer one takes the place of an older one, a loading overlay included. */
export const notice = shallowRef<Notice>()
let ending: ReturnType<typeof setTimeout> | undefined

let lastId = 0
const waiting = shallowReactive<Dialog[]>([])
/** The question on the screen; later ones wait until it is answered. */
export const dialog = computed(() => waiting[0])

export function showToast(title: string, options: { icon?: string; mask?: boolean; duration?: number } = {}) {
  const toast = show({ kind: 'toast', title, icon: options.icon ?? 'none', mask: options.mask ?? false })
  ending = setTimeout(() => end(toast), options.duration ?? TOAST_MS)
}

/** Returns what ends this overlay, and none that was opened since. */
export function showLoading(title = '', options: { mask?: boolean } = {}) {
  const loading = show({ kind: 'loading', title, icon: 'none', mask: options.mask ?? false })
  return () => end(loading)
}

export function hideLoading() {
  if (notice.value?.kind === 'loading') notice.value = undefined
}

/** Asks; true when the person confirmed, false when they declined, nothing when they only closed the question. */
export function showModal(
  options: Partial<Pick<ModalDialog, 'title' | 'confirmText' | 'cancelText' | 'showCancel' | 'signal'>> & {
    content: string
  },
) {
  return ask<boolean | undefined>((id, answer) => {
    options.signal?.addEventListener('abort', () => answer(undefined))
    return {
      id,
      kind: 'modal',
      title: '',
      confirmText: '确定',
      cancelText: '取消',
      showCancel: true,
      ...options,
      answer,
    }
  })
}

/** Offers a list; resolves to the index of the chosen item, or -1 when the person chose none. */
export function showActions(items: string[]) {
  return ask<number>((id, answer) => ({ id, kind: 'actions', items, answer }))
}

/** A system back ends the open question without a choice. False when there was none. */
export function dismissDialog() {
  const open = dialog.value
  if (open?.kind === 'modal') open.answer()
  else open?.answer(-1)
  return open !== undefined
}

/** Clears the screen for what cannot wait, such as a call. The returned function asks the open questions again. */
export function clearScreen() {
  hideLoading()
  const open = waiting.splice(0)
  return () => void waiting.push(...open.filter((one) => one.kind !== 'modal' || !one.signal?.aborted))
}

function show(next: Notice) {
  clearTimeout(ending)
  notice.value = next
  return next
}

function end(shown: Notice) {
  if (notice.value === shown) notice.value = undefined
}

function ask<Answer>(create: (id: number, answer: (value: Answer) => void) => Dialog) {
  return new Promise<Answer>((resolve) => {
    const question = create(++lastId, (value) => {
      const place = waiting.indexOf(question)
      if (place >= 0) waiting.splice(place, 1)
      resolve(value)
    })
    waiting.push(question)
  })
}
