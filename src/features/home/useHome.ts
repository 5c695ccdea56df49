import { computed, provide, ref, shallowRef } from 'vue'
import { TabIndex } from '@/common/routes'
import { together } from '@/common/use/together'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import type { UserInfo } from '@/common/user/types'
import { useTabPage } from '@/features/tabs/useTabPage'
import { guardTeenagers } from '@/features/teenage/guard'
import { useTeenNotice } from '@/features/teenage/useTeenNotice'
import { whenIdle } from '@/platform/idle'
import { showToast } from '@/platform/messages'
import { onHide, onLoad, onReady, onShow, onTabTap, usePage } from '@/platform/pages/page'
import { tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { homeKey } from './blocks/block'

type Load = () => unknown

/** The first tab: who is looking decides what it shows, and each block reads what it needs. */
export function useHome() {
  const { query, scrollTo } = usePage<'pages/home/home'>()

  const live = new Set<Load>()
  const still = new Set<Load>()
  const run = (loads: Set<Load>) => Promise.all([...loads].map((load) => load()))

  const isSettled = ref(false)
  let settleFirst = () => {}
  const hasFirst = new Promise<void>((resolve) => {
    settleFirst = resolve
  })
  provide(homeKey, {
    hasFirst,
    join(load, isLive) {
      const loads = isLive ? live : still
      loads.add(load)
      return () => loads.delete(load)
    },
  })

  /** As the service has told at last: an empty record is a visitor. */
  const viewer = shallowRef<Partial<UserInfo>>()
  const teenNotice = useTeenNotice()
  const readViewer = together(async () => {
    guardTeenagers()
    const found = await loadViewer()
    if (found) teenNotice.ask(found.identity_id)
    if (found || !$user.getToken()) viewer.value = { ...found }
  })

  const tab = useTabPage({
    tag: 'home',
    show() {
      if (!isSettled.value) return hasFirst.then(readViewer)
      run(live)
      whenIdle(readViewer)
    },
    refresh: () => Promise.all([run(live), run(still), readViewer()]),
    // The live blocks are read by `show`.
    resume: () => isSettled.value && run(still),
  })
  // When the first listeners have come, teenage mode is asked about. If the person leaves before, it is done here.
  onHide(() => void (isSettled.value || guardTeenagers()))

  onLoad(() => {
    if (query.login === 'not') tabs.setBadge(TabIndex.Messages, '')
  })
  onReady(() => {
    const message = storage.get('uToast')
    if (message) showToast(message)
    storage.remove('uToast')
  })
  onShow(() => ($user.getToken() ? $user.closeNativeObjView() : $user.createView()))
  onHide($user.closeNativeObjView)
  onTabTap(() => scrollTo(0))

  return {
    tab,
    viewer,
    teenNotice,
    /** The stored record counts until the service answers, so that listeners don't see the users' page flash by. */
    isListener: computed(() => $user.isListener),
    /** The blocks below the first listeners are drawn only after these. */
    isSettled,
    settle: () =>
      whenIdle(() => {
        isSettled.value = true
        settleFirst()
      }),
  }
}
