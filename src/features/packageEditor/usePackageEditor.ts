import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { readDesigned, readVersions } from '@/features/prices/packages/designedPackage'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { Material } from './material'
import { usePackageForm } from './usePackageForm'

/** A listener writes a package of their own, changes it or takes it away. */
export function usePackageEditor() {
  const leaveLater = useLeaveLater()
  const hasHistory = ref(false)

  const editor = usePackageForm({
    draft: 'package',
    titles: { taocan: '完善套餐资料', mingli: '完善命理资料' },
    async read(id) {
      const reply = await api.POSTPERFECTPACKAGEUPDATEFIND({ id }, [Material])
      readHistory(id)
      return reply?.data?.[0]
    },
    save: ({ id, data }) => api.POSTLISTENERSETUPUPDATESAVE({ id, data }),
    onTaken: () => leaveLater(),
  })

  async function readHistory(goods_id: string) {
    hasHistory.value = Boolean((await readVersions(goods_id))?.length)
  }

  const [remove, isRemoving] = useOneAtATime(async () => {
    const { id, form } = editor
    const isSure = await showModal({ title: '温馨提示', content: '确认删除该套餐吗？', cancelText: '再想想' })
    if (!isSure || !id) return
    const isGone = async () => (await readDesigned())?.every((one) => String(one.id) !== id)
    const reply = await orArrived(api.POSTPNDEL({ id }), isGone)
    if (!hasSucceeded(reply)) return
    showToast(reply.msg || '删除成功', { icon: 'success' })
    form.giveUp()
    await leaveLater()
  })

  return reactive({
    ...{ editor, hasHistory, remove, isRemoving },
    openHistory: () => pages.push('pages/module_my/server_edit_list', { id: editor.id }),
  })
}
