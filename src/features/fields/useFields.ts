import { shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useSaveQuestion } from '@/common/use/useSaveQuestion'
import { showToast } from '@/platform/messages'
import { type Choice, isSameChoice, readChoice, tagsOf } from './choice'
import { Field, isInReview, isRefused } from './field'
import { useFieldPicker } from './useFieldPicker'

const LEAVE_MS = 1500

/** What a listener is good at, as it stands on their card. */
export function useFields() {
  const leaveLater = useLeaveLater()
  const offered = shallowRef<Field[]>([])
  /** As the service keeps it. */
  let kept: Choice = []

  async function readOffered() {
    const reply = await api.POSTGETTAGCATELIST({}, [Field])
    if (reply?.data) offered.value = reply.data
    return reply?.data
  }

  const form = useForm({
    fields: { choice: [] as Choice },
    draft: 'fields',
    async read() {
      const [all, own] = await Promise.all([readOffered(), api.POSTGETMYLABELV({}, [Field])])
      if (!all || !own?.data) return
      kept = readChoice(
        own.data,
        all.filter((field) => !refuse(field)),
      )
      return { choice: kept }
    },
    checks: ({ choice }) => [[choice.length, 'choice', '请至少选择一个']],
    send: ({ choice }) => api.POSTGETMYLABELADDTOPIC({ tags: tagsOf(choice, offered.value) }),
    async onTaken() {
      showToast('保存成功', { icon: 'success', mask: true })
      await leaveLater(leavePage, LEAVE_MS)
    },
  })

  const picker = useFieldPicker(form.fields, {
    fields: () => offered.value,
    refuse,
    async add(tag_name) {
      const isThere = async () => (await readOffered())?.some(({ name }) => name === tag_name)
      const reply = await orArrived(api.POSTTEACHERTAGADDCUSTOMTAG({ tag_name }, Field), isThere)
      if (!hasSucceeded(reply)) return false
      if (reply.data.id) offered.value = [...offered.value, reply.data]
      return true
    },
    async remove({ id, audit_id = 0 }) {
      const isGone = async () => (await readOffered())?.every((field) => field.id !== id)
      if (!hasSucceeded(await orArrived(api.POSTTEACHERTAGDELCUSTOMTAG({ id: audit_id, tag_id: id }), isGone)))
        return false
      showToast('删除成功!')
      offered.value = offered.value.filter((field) => field.id !== id)
      kept = kept.filter((field) => field.id !== id)
      return true
    },
  })

  useSaveQuestion(
    '您的擅长领域有进行修改，未进行保存，是否进行保存？',
    () => form.state === 'ready' && !isSameChoice(form.fields.choice, kept),
    form,
  )

  return { form, picker }
}

/** Until the service has agreed to an own field nobody can choose it. */
function refuse(field: Field) {
  if (isInReview(field)) return '自定义领域标签审核中，请耐心等待!'
  if (isRefused(field)) return '自定义领域标签审核未通过，不可进行勾选!'
}
