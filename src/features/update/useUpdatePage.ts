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

/** Nobody leaves before the new version is there. Returns how far it is, in percent. */
export function useUpdatePage() {
  const { timeout } = usePageScope()
  const percent = ref(5)
  onBack(() => true)

  async function load() {
    // Whatever the address of this page says: a link may have led here.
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
