import { ref, watch, watchEffect } from 'vue'
import { api } from '@/common/api'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageStay } from '@/common/use/usePageStay'
import { useTeenMode } from '@/features/teenage/useTeenMode'
import { onBack, onLoad, usePage } from '@/platform/pages/page'
import { pages, systemBack } from '@/platform/pages/stack'
import { type Track, useTracks } from './useTracks'

/** Sounds by category. In teenage mode they can be looked at, and the page cannot be left by its arrow. */
export function useSleepAudio() {
  const page = usePage<'pages/module_home/sleepaudi'>()
  const { query, title, isTop } = page
  const ownTitle = title.value
  const { isTeenMode, isFree } = useTeenMode()
  const categories = ref<{ id: number; name: string }[]>([])
  const chosen = ref(Number(query.curr ?? 0))
  const id = ref<string | number>(query.id ?? '')
  const tracks = useTracks(() => id.value)

  async function readCategories() {
    const reply = await api.POSTAUDIOONE({}, { Classification: [{ id: 'id', name: 'text' }] })
    categories.value = reply?.data?.Classification || categories.value
  }
  // If the categories did not come, they are read again with the sounds.
  watch(
    () => tracks.state,
    (state) => state === 'loading' && !categories.value.length && readCategories(),
    { flush: 'sync' },
  )
  onLoad(tracks.refresh)

  watchEffect(() => {
    title.value = isTeenMode.value ? '青少年模式' : ownTitle
  })

  const [leave] = useOneAtATime(async () => {
    if ((await isFree()) && isTop()) systemBack()
  })
  onBack(() => {
    // Until it is known whether teenage mode is on, the person may leave only if another page lies beneath.
    const isWaiting = isTeenMode.value === undefined && pages.stack.length === 1
    if (isWaiting) leave()
    return isWaiting || isTeenMode.value
  })
  usePageStay(() => `module_home/sleepaudi?id=${id.value}&curr=${chosen.value}`)

  function choose(index: number) {
    chosen.value = index
    id.value = categories.value[index].id
    tracks.clear()
    tracks.refresh()
  }

  async function play(track: Track) {
    if (await isFree()) return page.push('pages/module_home/audiplay', { id: track.id })
    const content = '青少年模式下无法使用该功能'
    if (isTeenMode.value) page.showModal({ title: '温馨提示', content, showCancel: false, confirmText: '知道了' })
  }

  return { isTeenMode, categories, chosen, tracks, choose, play }
}
