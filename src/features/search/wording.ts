import { type Ref, watch } from 'vue'
import { showToast } from '@/platform/messages'

const FOREIGN = /[^\u4e00-\u9fa50-9]/
const ALL_FOREIGN = new RegExp(FOREIGN, 'g')

/** Listeners are found by Chinese characters and digits alone. */
export const isSearchable = (text: string) => !FOREIGN.test(text)

/** Takes out what cannot be searched for. Letters of a Chinese keyboard get here only once they have become characters. */
export function useCleaning(text: Ref<string>) {
  watch(
    text,
    (typed) => {
      if (isSearchable(typed)) return
      showToast('仅支持输入中文或数字')
      text.value = typed.replace(ALL_FOREIGN, '')
    },
    { flush: 'post' },
  )
}
