import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { holds, isUnset } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { type DesignedPackage, readDesigned } from './designedPackage'

/** The packages that a listener has designed, under one switch. */
export function useDesignedPackages() {
  const isOn = ref(false)
  const list = shallowRef<DesignedPackage[]>([])

  const { state, load } = usePageLoad(async () => (await Promise.all([readSwitch(), readList()])).every(Boolean), {
    needsLogin: true,
  })

  // Each part shows as it comes: by the time that both are there, a later reading may have brought newer ones.
  async function readSwitch() {
    const data = (await api.POSTCUSTOMPACKAGESTATUS({}, { open: 'flag' }))?.data
    if (!isUnset(data) && !holds(data, 'open')) return false
    if (!isSaving.value) isOn.value = data?.open ?? false
    return true
  }

  async function readList() {
    const packages = await readDesigned()
    if (packages) list.value = packages
    return packages
  }

  const [flip, isSaving] = useOneAtATime(async () => {
    const wasOn = isOn.value
    isOn.value = !wasOn
    const reply = await api.POSTCUSTOMPACKAGESAVE({ open: isOn.value ? 1 : 0 })
    if (hasSucceeded(reply)) showToast('保存成功', { icon: 'success' })
    else isOn.value = wasOn
    return reply
  })

  return reactive({
    ...{ state, load, isOn, list, isSaving },
    async flip() {
      // When no answer comes, the switch may have been saved all the same: reads how it stands.
      if ((await flip()) !== false) await load()
    },
    edit({ id = 0, is_define }: Pick<DesignedPackage, 'id' | 'is_define'>) {
      if (is_define !== 0) return pages.push('pages/module_my/server_edit', { type: 'taocan', id, cate: 'call' })
    },
  })
}
