import { api } from '@/common/api'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { Material } from './material'
import { usePackageForm } from './usePackageForm'

/** Past the history and the editor, to the page that shows how the package stands. */
const STEPS = 3

/** A listener corrects an earlier version of their package, and hands it in again. */
export function useHistoryEdit() {
  const leaveLater = useLeaveLater()
  return usePackageForm({
    draft: 'packageVersion',
    titles: { taocan: '套餐资料', mingli: '套餐资料' },
    read: async (id) => (await api.POSTSETUPHISTORICALREVIEWDETAIL({ id }, Material))?.data,
    save: api.POSTSETUPHISTORICALREVIEWREVIEWEDIT,
    onTaken() {
      showToast('提交成功!')
      return leaveLater(() => leavePage(STEPS))
    },
  })
}
