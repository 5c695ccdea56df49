import { computed, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { type Reported, readReported } from './reported'

/** What follows a report: the person can be kept away. */
export function useReportDone() {
  const { id = '', issue_type, anonymous } = usePage<'pages/module_my/reportingCenter/reporSuccess'>().query
  const person = shallowRef<Reported['user']>()
  const isBlocked = ref(false)

  const { state, load } = usePageLoad(
    async () => {
      const reported = await readReported(id, anonymous)
      if (!reported) return
      person.value = reported.user
      isBlocked.value = reported.is_black ?? false
      return true
    },
    { needsLogin: true },
  )

  const [toggleBlock, isBusy] = useOneAtATime(async () => {
    const status = isBlocked.value ? 0 : 1
    const reply = await api.POSTHANDLEBLACKLIST({ blacklist_id: id, status, ...(anonymous && { is_anonymous: 1 }) })
    if (!hasSucceeded(reply)) return
    showToast(status ? '拉黑成功' : '取消成功', { icon: 'success' })
    isBlocked.value = status === 1
  })

  return {
    /** Somebody may be in danger. */
    isUrgent: issue_type === '2',
    headline: issue_type === '3' ? '已经帮您减少此类内容的推荐' : '提交成功，我们将尽快受理',
    person: computed(() => (state.value === 'ready' ? person.value : undefined)),
    state,
    load,
    isBlocked,
    isBusy,
    toggleBlock,
  }
}
