import { computed, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { events } from '@/platform/events'
import { onBack, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { isOpen, isWithdrawn, Report } from './record'

/** How one report stands, and what its author can still do about it. */
export function useReport() {
  const { order_id = '' } = usePage<'pages/module_my/reportingCenter/myReportDetails'>().query
  const leaveLater = useLeaveLater()
  const report = shallowRef<Report>()
  const withdrawalsLeft = ref(3)
  const isAsked = ref(false)

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTREPORTGETPADETAILS({ order_id }, { data: Report, retracted_count: 'number' })
      if (!reply?.data?.data) return
      report.value = reply.data.data
      withdrawalsLeft.value = reply.data.retracted_count ?? withdrawalsLeft.value
      return true
    },
    { needsLogin: true, isLive: true },
  )

  const [withdraw, isBusy] = useOneAtATime(async () => {
    const reply = await orArrived(api.POSTREPORTGETPAWITHDRAW({ order_id }), async () => {
      await load()
      return report.value && isWithdrawn(report.value)
    })
    if (reply === false) await load()
    isAsked.value = false
    if (!hasSucceeded(reply)) return
    events.emit('confirmRevoke', order_id)
    await leaveLater(leavePage, 0)
  })
  onBack(() => {
    const wasAsked = isAsked.value
    isAsked.value = false
    return wasAsked
  })

  function addMaterial() {
    if (!report.value) return
    const { reported_uid = '', scene_id = '', content_id = '', is_anonymous } = report.value
    const query = { id: reported_uid, scene_id, content_id, order_id, ...(is_anonymous && { anonymous: 1 }) }
    return pages.push('pages/module_my/reportingCenter/repordetails', query)
  }

  return {
    report,
    state,
    load,
    images: computed(() => report.value?.images.split(',').filter(Boolean) ?? []),
    isOpen: computed(() => report.value !== undefined && isOpen(report.value)),
    withdrawalsLeft,
    isAsked,
    withdraw,
    isBusy,
    addMaterial,
  }
}
