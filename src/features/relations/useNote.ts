import { api } from '@/common/api'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'

export const LONGEST_NAME = 10
export const LONGEST_DESCRIPTION = 500

/** What the person calls somebody, and what they want to remember. Nobody else sees it. */
export function useNote() {
  const { fid = 0, mark_id = 0 } = usePage<'pages/module_utterance/note'>().query
  const leaveLater = useLeaveLater()

  return useForm({
    fields: { title: '', depict: '' },
    draft: `note_${fid}`,
    subject: '备注',
    async read() {
      const reply = await api.POSTNOTEINFOV({ fid, mark_id }, { title: 'text?', depict: 'text?' })
      // Whoever has no note yet gets a success without one.
      const { title = '', depict = '' } = reply?.data ?? {}
      return reply?.data && { title, depict }
    },
    checks: () => [[fid, 'title', '参数错误']],
    send: ({ title, depict }) => api.POSTNOTESAVE({ fid, title, depict }),
    async onTaken() {
      showToast('保存成功', { icon: 'success' })
      await leaveLater()
    },
  })
}
