import { computed, ref } from 'vue'
import { $store } from '@/common/store'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onScroll, onShow } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

/** The kinds of pages where it floats; the service switches each on by the same name. */
export type FloatPlace = 'confessionPage' | 'messagePage' | 'treeHoleList' | 'treeHoleDetail' | 'psychTestList'

const REST_MS = 1500

/** Closed on one of these, it stays closed on all of its kind until the app starts anew. */
const closedKeys = {
  treeHoleDetail: 'forderails_isShowMatchingFloat',
  psychTestList: 'exam_isShowMatchingFloat',
} as const

/** When the way into quick matching floats over a page, and when it makes itself small. */
export function useMatchingFloat(type: FloatPlace) {
  const { timeout } = usePageScope()
  const isClosed = ref(false)
  const isScrol = ref(false)
  let cancelRest = () => {}
  const key = type in closedKeys ? closedKeys[type as keyof typeof closedKeys] : undefined

  if (key) {
    onShow(() => {
      isClosed.value = storage.get(key) === 1
    })
  }

  onScroll(() => {
    cancelRest()
    isScrol.value = true
    cancelRest = timeout(() => {
      isScrol.value = false
    }, REST_MS)
  })

  return {
    isShow: computed(() => $store[type] && !isClosed.value && !$user.isListener),
    isScrol,
    closeMatchingFloat() {
      isClosed.value = true
      if (key) storage.set(key, 1)
    },
  }
}
