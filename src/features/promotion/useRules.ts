import { shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'

/** What holds for promotions, and whom to ask. */
export function useRules() {
  const rules = shallowRef({ texts: [] as string[], code: '' })
  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTTEACHERGETEXPLAINRULE({}, { content: [{ text: 'text' }], img_url: 'text' })
      if (!reply?.data) return false
      rules.value = { texts: reply.data.content?.map(({ text }) => text) ?? [], code: reply.data.img_url }
      return true
    },
    { needsLogin: true },
  )
  return { state, load, rules }
}
