import { ref } from 'vue'
import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'
import { onLoad, usePage } from '@/platform/pages/page'

const Detail = shape({ title: 'text', text: 'kept', timestamp: 'value' })

/** One notice in full. Notices and pushes lead here. */
export function useNoticeDetail() {
  const { id } = usePage<'pages/module_home/notice_detail'>().query
  const notice = ref<{ title: string; text: string; time: string }>()

  if (!id) {
    onLoad(() => showToast('打开方式错误'))
    return { notice, state: ref('empty' as const), load() {} }
  }

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTNOTICEDETAIL({ id }, [Detail])
      const found = reply?.data?.[0]
      if (found) notice.value = { title: found.title, text: found.text, time: momentOf(found.timestamp) }
      return reply?.data
    },
    { needsLogin: true },
  )
  return { notice, state, load }
}

/** From seconds: 2027-01-01 08:30:00. A time that comes as text stays so. */
function momentOf(timestamp: string | number = '') {
  const seconds = Number(timestamp)
  return seconds ? new Date(seconds * 1000).toLocaleString('sv') : String(timestamp)
}
