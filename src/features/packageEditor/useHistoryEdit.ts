import { shallowRef } from 'vue'
import { api } from '@/common/api'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { Material, toMaterial } from './material'
import { usePackageForm } from './usePackageForm'

/** Past the history and the editor, to the page that shows how the package stands. */
const STEPS = 3

/** A listener corrects an earlier version of their package, and hands it in again. */
export function useHistoryEdit() {
  const leaveLater = useLeaveLater()
  const version = shallowRef<Material>()

  return usePackageForm({
    draft: 'packageVersion',
    titles: { taocan: '套餐资料', mingli: '套餐资料' },
    async read(id) {
      const reply = await api.POSTSETUPHISTORICALREVIEWDETAIL({ id }, Material)
      version.value = reply?.data
      return version.value
    },
    send: (fields, id = '0') =>
      api.POSTSETUPHISTORICALREVIEWREVIEWEDIT({
        id,
        goods_id: version.value?.goods_id,
        data: JSON.stringify(toMaterial(fields)),
      }),
    async onTaken() {
      showToast('提交成功!')
      await leaveLater(() => pages.back(STEPS))
    },
  })
}
