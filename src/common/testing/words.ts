import { dialog, notice } from '@/platform/messages'

/** The short message on the screen. */
export const told = () => notice.value?.title

/** Says yes to the question on the screen. */
export function confirm() {
  if (dialog.value?.kind !== 'modal') throw new Error('No question is open')
  dialog.value.answer(true)
}
