import { ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { clearCaches, cacheSize as measureCaches } from '@/platform/device/caches'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'

/** Files that the app has saved on this phone to be faster. The person's own data is not among them. */
export function useCache() {
  const cacheSize = ref('0B')
  let isClearing = false

  async function measure() {
    cacheSize.value = describeSize(await measureCaches())
  }
  onShow(measure)

  async function clearCache() {
    if (isClearing) return showToast('正在清理', { icon: 'success' })
    isClearing = true
    const mayClear = hasSucceeded(await api.GETSYSTEMCLEARCACHE())
    isClearing = false
    if (!mayClear) return
    await clearCaches()
    showToast('缓存清理完成', { icon: 'success' })
    await measure()
  }

  return { cacheSize, clearCache }
}

export function describeSize(bytes: number) {
  if (bytes < 1024) return `${bytes}B`
  const power = Math.min(3, Math.floor(Math.log2(bytes) / 10))
  return `${(bytes / 1024 ** power).toFixed(2)}${['KB', 'MB', 'GB'][power - 1]}`
}
