import { nextTick, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow } from '@/platform/pages/page'
import { useCourseList } from './useCourseList'

const PAUSE_MS = 500
/** Courses have a history of their own. */
const COURSES = 1

/** Finds courses by a word as soon as one stops typing. */
export function useCourseSearch() {
  const { timeout } = usePageScope()
  const text = ref('')
  const history = shallowRef<string[]>([])
  const list = useCourseList(api.GETCOURSELIST, () => ({ keyword: text.value.trim() }))
  let cancel = () => {}

  onShow(async () => {
    const reply = await api.POSTSEARCHHISTORY({ type: COURSES }, [{ text: 'text!' }])
    if (reply?.data) history.value = reply.data.map(({ text }) => text)
  })

  function search(isRemembered = true) {
    cancel()
    const content = text.value.trim()
    // Nobody searches for blanks alone.
    if (text.value && !content) return
    if (content && isRemembered) api.POSTSEARCHHISTORYADD({ content, type: COURSES })
    return list.refresh()
  }

  watch(text, () => {
    cancel()
    cancel = timeout(search, PAUSE_MS)
  })

  return reactive({
    text,
    history,
    list,
    search,
    async choose(word: string) {
      text.value = word
      await nextTick()
      return search(false)
    },
    async forget() {
      if ($user.getToken() && hasSucceeded(await api.POSTSEARCHHISTORYDELETE({ type: COURSES }))) history.value = []
    },
  })
}
