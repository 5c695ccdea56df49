import { ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import { app } from '@/platform/app'
import { installer } from '@/platform/device/installer'
import { showModal } from '@/platform/messages'
import { onBack, onLoad } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { newerPackage } from './version'

const ATTEMPTS = 60
const REST_MS = 10_000

/** Installs the new version, while nobody can leave the page. Returns the progress in percent. */
export function useUpdatePage() {
  const { timeout } = usePageScope()
  const percent = ref(5)
  onBack(() => true)

  async function load() {
    // Only the address that the service has told counts, never the one in the page's address: a link may have led here.
    const address = newerPackage()
    const file = address && app.platform === 'android' ? await download(address) : undefined
    if (file?.status === 200 && (await installer.install(file.path))) return app.quit()
    await showModal({ title: '温馨提示', content: '升级失败，请稍后再试', showCancel: false })
    await pages.relaunch('pages/home/home')
    app.restart()
  }

  async function download(address: string) {
    for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
      const file = await installer.download(address, (share) => {
        percent.value = Math.round(share * 100)
      })
      if (file) return file
      await new Promise<void>((done) => timeout(done, REST_MS))
    }
  }

  onLoad(() => void load())
  return percent
}
