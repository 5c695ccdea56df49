import { type Ref, shallowRef } from 'vue'
import { isNewer } from '@/common/tools/versions'
import { $user } from '@/common/user'
import { app } from '@/platform/app'
import { showModal } from '@/platform/messages'
import { onBack, usePage } from '@/platform/pages/page'
import { createDownload, isDownloading } from './createDownload'
import { readVersion, type Version } from './version'

/** The hosts of the offer, as the service tells them apart. */
export const HOME = 1
export const ABOUT = 2

/** Looks for a newer version and offers it. `onNone`: there is none for this page. */
export function useAppUpdate(isOpen: Ref<boolean>, place: number, onNone: () => void) {
  const { isTop } = usePage()
  const info = shallowRef<Version>()

  async function appUpdate() {
    if (app.platform === 'ios') return
    // A browser loads the newest one by itself.
    if (app.platform === 'web') return onNone()
    if (!$user.getToken()) return

    const { versions } = $user
    const found = await readVersion({ versions })
    if (!found) return
    const isWanted = place === ABOUT ? found.version_pop : found.home_pop
    if (isWanted && isNewer(found.version, versions)) return offer(found, versions)
    isOpen.value = false
    if (isTop()) onNone()
  }

  async function offer(found: Version, version: string) {
    if (place === ABOUT && isDownloading()) {
      showModal({ title: '温馨提示', content: '正在下载更新...', showCancel: false })
      return
    }
    info.value = found
    isOpen.value = true
    info.value = (await readVersion({ version })) ?? found
  }

  // Also a person who must update can still leave the app.
  onBack(() => {
    const isRefused = isOpen.value && !isForced(info.value)
    if (isRefused) isOpen.value = false
    return isRefused
  })

  return {
    info,
    appUpdate,

    async accept() {
      isOpen.value = false
      const isInstalled = await createDownload(info.value?.android_down_url ?? '')
      if (!isInstalled && isForced(info.value)) isOpen.value = true
    },
    refuse() {
      if (isForced(info.value)) app.quit()
      else isOpen.value = false
    },
  }
}

const isForced = (info?: Version) => info?.update_type === 1
