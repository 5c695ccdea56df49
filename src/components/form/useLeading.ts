import { watch } from 'vue'

/** Brings what keeps a form from being sent into view. */
export function useLeading(isWrong: () => unknown, find: () => Element | null | undefined) {
  watch(isWrong, (isNow) => isNow && find()?.scrollIntoView({ block: 'center', behavior: 'smooth' }))
}
