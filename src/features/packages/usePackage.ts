import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { Figures, PackageDetails, type PackageItem, Recommended } from './package'

/** One package, with its listener and what else there is. */
export function usePackage() {
  const { id = '', source = '' } = usePage<'pages/module_utterance/package_details'>().query
  const details = shallowRef<PackageDetails>()
  const item = computed(() => details.value?.item)
  const isCollected = ref(false)
  const figures = shallowRef<Figures>()
  const recommended = shallowRef<Recommended[]>([])

  const { state, load } = usePageLoad(async () => {
    const reply = await api.POSTPACKAGEDETAILS({ id, source }, PackageDetails)
    if (!reply?.data?.item) return false
    details.value = reply.data
    isCollected.value = Boolean(reply.data.goodcol)
    readFigures(reply.data.item)
    readRecommended(reply.data.item)
    return true
  })

  async function readFigures({ uid }: PackageItem) {
    if (!uid) return
    const reply = await api.POSTPERSONALASSEMBLE({ user_id: uid }, Figures)
    figures.value = reply?.data ?? figures.value
  }

  async function readRecommended({ id: goodid, sort_id, type }: PackageItem) {
    const reply = await api.POSTGROWTHPLANRECLIST({ goodid, sort_id, type }, [Recommended])
    recommended.value = reply?.data ?? recommended.value
  }

  const [collect] = useOneAtATime(async () => {
    if (!item.value) return
    const wasCollected = isCollected.value
    const reply = await api.POSTGROWTHPLANSCSZTYPE({ goodid: item.value.id, type: wasCollected ? 2 : 1 })
    if (!hasSucceeded(reply)) return
    isCollected.value = !wasCollected
    showToast(wasCollected ? '已取消' : '已收藏，可在“我的”查看')
  })

  return reactive({
    ...{ state, load, item, figures, recommended, isCollected, collect },
    skills: computed(() => details.value?.typename ?? []),
    /** Nobody buys from themselves. */
    isOwn: computed(() => item.value?.uid === $user.userinfo.id),
    canBuy: computed(() => details.value?.is_support_order?.isSupportOrder),
    canChat: computed(() => details.value?.isSupportChat?.isVerify),
  })
}
