import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { usePageStay } from '@/common/use/usePageStay'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { TeacherCard, withTitles } from '@/features/listeners/card'
import { onLoad, usePage } from '@/platform/pages/page'
import { pages, systemBack } from '@/platform/pages/stack'
import { rememberSearch } from './history'
import { HotListener } from './hotListener'
import { isSearchable, useCleaning } from './wording'

const Words = [{ text: 'text!' }] as const

/** Finds listeners while one types, and offers words and listeners to those who don't know yet whom they look for. */
export function useSearch() {
  const { query } = usePage<'pages/module_home/search'>()
  const identity = query.identity || 0
  const text = ref('')
  const hotWords = shallowRef<string[]>([])
  const history = shallowRef<string[]>([])
  const hotListeners = shallowRef<HotListener[]>([])
  /** Unknown before the first answer. */
  const matches = shallowRef<TeacherCard[]>()
  const showsMatches = computed(() => Boolean(text.value) && isSearchable(text.value))

  usePageStay(() => 'module_home/search')
  useCleaning(text)
  watch(text, findMatches)
  onLoad(async () => {
    loadViewer()
    const words = api.POSTHOTSEARCHKEY({}, Words)
    const searched = api.POSTSEARCHHISTORY({}, Words)
    const listeners = api.POSTHOTLISTENER(sinceWhen(), [HotListener])
    // One after the other from the top: nothing moves under a finger, and the first words don't wait for the slowest.
    hotWords.value = toTexts((await words)?.data)
    history.value = toTexts((await searched)?.data)
    hotListeners.value = (await listeners)?.data ?? []
  })

  async function findMatches(content: string) {
    if (!showsMatches.value) {
      matches.value = undefined
      return
    }
    const reply = await api.POSTGETINDEXSEARCHASSOSIATION({ content, ...sinceWhen(), identity }, [TeacherCard])
    // A slow answer to fewer letters must not take the place of the newest one.
    if (reply?.data && text.value === content) matches.value = reply.data.map(withTitles)
  }

  function search(word = text.value) {
    text.value = word
    if (!isSearchable(word) || !rememberSearch(word)) return
    pages.push('pages/module_home/search_res', { key: word, identity })
  }

  return reactive({
    text,
    hotWords,
    history,
    hotListeners,
    matches,
    showsMatches,
    search,

    /** The button beside the box. */
    go: () => (text.value ? search() : systemBack()),

    async forget() {
      if ($user.getToken() && hasSucceeded(await api.POSTSEARCHHISTORYDELETE())) history.value = []
    },
  })
}

const toTexts = (words: { text: string }[] = []) => words.map(({ text }) => text)
