import { ref, watch } from 'vue'
import { cancelRequest } from '@/common/api/abortable'
import { isTab } from '@/common/routes'
import { closeAtBack } from '@/common/use/closeAtBack'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { network } from '@/platform/device/network'
import { whenIdle } from '@/platform/idle'
import { showToast } from '@/platform/messages'
import { onHide, onPullDown, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { askForLostPictures } from '@/platform/view/pictures'

interface Loads {
  /** Names the page in the count of requests that its hide cuts off. */
  tag: string
  /** At every show, the first one included. */
  show?(): unknown
  /** Everything anew, after a pull. The indicator turns until it settles. */
  refresh(): unknown
  /** After a hide that cut off requests. A pull-down when absent. */
  resume?(): unknown
  /** The network is back. A pull-down when absent. */
  reconnect?(): unknown
}

/**
 * What the tabs and the directories have in common: loading at show, on a pull and after an interruption, unread
 * counts, the check of the connection, a listener's notice about points, and reports of visits.
 * `TabPage.vue` draws what belongs to it. A failed load is logged and leaves the page as it was.
 */
export function useTabPage({ tag, show, refresh, resume, reconnect }: Loads) {
  const page = usePage()
  const { listen } = usePageScope()
  const isOnTab = isTab(page.path)
  const pointsNotice = ref('')
  closeAtBack(pointsNotice, '')
  let shownAt = 0

  onShow(() => {
    shownAt = Date.now()
    if (Number(storage.get(`requestQueue_${tag}`)) > 0) {
      storage.set(`requestQueue_${tag}`, 0)
      if (resume) attempt(resume)
      else page.startPullDown()
    }
    attempt(show)
    whenIdle(() => {
      if (isOnTab) $user.createUserPath(page.path)
      lookAround()
    })
    // The notice for new listeners counts as seen.
    if (storage.get('firstlogin')) storage.set('firstlogin', 2)
  })

  onPullDown(async () => {
    if (network.isConnected) await Promise.all([attempt(refresh), lookAround()])
    else showToast('Velqa:网络连接断开，请检查网络设置')
    page.stopPullDown()
  })

  onHide(() => {
    if (isOnTab) $user.createPageVisitorTime(page.path.replace('pages/', ''), shownAt)
    cancelRequest(tag)
    page.stopPullDown()
  })

  // A change from Wi-Fi to the mobile network leaves the page alone.
  watch(
    () => network.isConnected,
    (isConnected) => {
      if (!isConnected) return
      storage.set('requestQueue_home', 0)
      if (!page.isTop()) return
      if (reconnect) attempt(reconnect)
      else page.startPullDown()
    },
    { flush: 'sync' },
  )

  listen('tuichuToken', () => {
    pointsNotice.value = ''
  })

  async function lookAround() {
    askForLostPictures()
    $user.getNoMessageCount()
    $user.getWebsocketisOnline()
    if (!$user.isListener) return
    // No news leaves open what has not been read yet.
    const news = await $user.getintegralPop()
    if (news) pointsNotice.value = news
  }

  return { pointsNotice }
}

async function attempt(load?: () => unknown) {
  try {
    await load?.()
  } catch (error) {
    console.warn(error)
  }
}
