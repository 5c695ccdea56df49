import { reactive } from 'vue'
import { app } from '@/platform/app'
import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import type { DownloadNotice, Installer } from '.'
import DownloadBanner from './DownloadBanner.vue'
import InstallQuestion from './InstallQuestion.vue'

/** The notification as it stands; nothing when there is none. */
const shown = reactive<{ notice?: DownloadNotice }>({})

export const installer: Installer = {
  async download(address, onProgress) {
    try {
      const response = await fetch(address)
      const size = Number(response.headers.get('content-length'))
      const reader = response.body?.getReader()
      let loaded = 0
      for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
        if (phone.network === 'none') return void reader?.cancel()
        loaded += part.value.length
        onProgress(loaded / size)
      }
      return { status: response.status, path: address }
    } catch {
      return
    }
  },

  /** The new version starts by itself. Its number stands in the package's name. */
  async install(path) {
    const version = path.match(/(\d+(\.\d+)+)\.apk/)?.[1]
    if (!version || !(await present<boolean>(InstallQuestion, { version }))) return false
    phone.version = version
    app.restart()
    return true
  },

  async tell(notice) {
    const isNew = !shown.notice
    shown.notice = notice
    if (isNew) present(DownloadBanner, { shown }, false)
  },
  async clear() {
    shown.notice = undefined
  },
}
