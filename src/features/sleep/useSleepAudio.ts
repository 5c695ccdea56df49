import { ref, watch } from 'vue'
import { api } from '@/common/api'
import { usePageStay } from '@/common/use/usePageStay'
import { $user } from '@/common/user'
import { useTeenStatus } from '@/features/teenage/useTeenStatus'
import { showModal } from '@/platform/messages'
import { onBack, onLoad, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { type Track, useTracks } from './useTracks'

/** Sounds by category. In teenage mode they can be looked at, and the page cannot be left by its arrow. */
export function useSleepAudio() {
  const { query, title } = usePage()
  const ownTitle = title.value
  const { status: teenSatus, readStatus } = useTeenStatus()
  const tab = ref<{ id: number; name: string }[]>([])
  const curr = ref(Number(query.curr ?? 0))
  const id = ref<string | number>(query.id ?? '')
  const tracks = useTracks(() => id.value)

  async function readTabs() {
    const reply = await api.POSTAUDIOONE({}, { Classification: [{ id: 'id', name: 'text' }] })
    tab.value = reply?.data?.Classification || tab.value
  }
  // Whoever asks for the sounds again gets the categories that did not come either.
  watch(
    () => tracks.state,
    (state) => state === 'loading' && !tab.value.length && readTabs(),
    { flush: 'sync' },
  )
  onLoad(tracks.refresh)

  onShow(async () => {
    // The mode goes with the account.
    if ($user.getToken()) await readStatus()
    else teenSatus.value = 0
    title.value = teenSatus.value ? '青少年模式' : ownTitle
  })
  onBack(() => Boolean(teenSatus.value))
  usePageStay(() => `module_home/sleepaudi?id=${id.value}&curr=${curr.value}`)

  function choose(index: number) {
    curr.value = index
    id.value = tab.value[index].id
    tracks.clear()
    tracks.refresh()
  }

  async function play(track: Track) {
    if (!teenSatus.value) return pages.push('pages/module_home/audiplay', { id: track.id })
    showModal({ title: '温馨提示', content: '青少年模式下无法使用该功能', showCancel: false, confirmText: '知道了' })
  }

  return { teenSatus, tab, curr, tracks, choose, play }
}
