import { computed, ref } from 'vue'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { onScroll, onShow } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

/** The kinds of pages where it floats; the service switches each on by the same name. */
export type FloatPlace = 'confessionPage' | 'messagePage' | 'treeHoleList' | 'treeHoleDetail' | 'psychTestList'

/** Scrolled further down the person is reading: the button makes itself small until they are back at the top. */
const TOP_PX = 20

/** Closed on one page, the button stays closed on all of that kind until the app starts anew. */
const closedKeys = {
  treeHoleDetail: 'forderails_isShowMatchingFloat',
  psychTestList: 'exam_isShowMatchingFloat',
} as const

/** When the button to quick matching floats over a page, and when it makes itself small. */
export function useMatchingFloat(type: FloatPlace) {
  const isClosed = ref(false)
  const isSmall = ref(false)
  const key = type in closedKeys ? closedKeys[type as keyof typeof closedKeys] : undefined

  if (key) {
    onShow(() => {
      isClosed.value = storage.get(key) === 1
    })
  }

  onScroll((top) => {
    isSmall.value = top > TOP_PX
  })

  return {
    isShow: computed(() => $store[type] && !isClosed.value && !$user.isListener),
    isSmall,
    close() {
      isClosed.value = true
      if (key) storage.set(key, 1)
    },
  }
}
