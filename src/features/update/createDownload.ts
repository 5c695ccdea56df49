import { store } from '@/common/store/state'
import { installer } from '@/platform/device/installer'
import { showToast } from '@/platform/messages'

const MILESTONES = [1, 10, 20, 30, 40, 50, 60, 70, 80, 90]

let running: Promise<boolean | undefined> | undefined
export const isDownloading = () => running !== undefined

/** Loads the app's new package while the app goes on, and hands it to the phone's installer. Whether it was installed. */
export function createDownload(address: string) {
  running ??= download(address).finally(() => {
    running = undefined
  })
  return running
}

async function download(address: string) {
  showToast('开始下载...')
  installer.tell({ text: '开始下载! ' })
  const ahead = new Set(MILESTONES)
  const file = await installer.download(address, (share) => {
    const percent = Math.floor(share * 100)
    if (!ahead.delete(percent)) return
    store.percent = percent
    installer.tell({ text: `正在下载...【${percent}%】`, percent })
  })
  store.percent = 0

  // An error page is no package.
  if (file?.status !== 200) {
    installer.tell({ text: '下载失败! ' })
    showToast('下载失败，请稍后再试')
    return false
  }
  await installer.tell({ text: '下载完成! ' })
  await installer.clear()
  return installer.install(file.path)
}
