import { computed } from 'vue'
import { api } from '@/common/api'
import { tellFailure } from '@/common/api/success'
import { newestQuestion } from '@/common/use/newest'
import { toldOrNone, useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { handOver } from './handOver'
import { COMPANY, checkTitle, InvoiceTitle, isSameText, type Kind, noTitle, type TitleText, textOf } from './title'
import { useTotal } from './useTotal'

const APPLYING = 1

/** An invoice for the orders that were ticked, made out to a title that is typed or picked. */
export function useApplication() {
  const total = useTotal()
  let sent: string[] = []

  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: 'invoice',
    about: ({ order_id }) => order_id,
    async count(before) {
      const reply = await api.POSTINVOICELIST({ page: 1, limit: 10, status: APPLYING }, { count: 'count' })
      return toldOrNone(reply, reply?.data?.count, before)
    },
    send: (fields: Parameters<typeof api.POSTINVOICECREATE>[0]) => api.POSTINVOICECREATE(fields),
  })

  const form = useForm({
    fields: {
      order_id: [] as string[],
      type: COMPANY as Kind,
      ...noTitle,
      status: '' as number | '',
      remarks: '',
      email: '',
      /** The saved title that was filled in. Where the fields differ from it, the person has typed. */
      filled: undefined as (TitleText & { id: number }) | undefined,
    },
    draft: 'invoice',
    checks(fields) {
      const { missing, wrong } = checkTitle(fields.type, fields)
      return [...missing, [fields.email, 'email', '请输入接收发票电子邮箱'], ...wrong]
    },
    send({ filled, ...fields }) {
      sent = fields.order_id
      return apply(fields)
    },
    async onTaken() {
      handOver.settle(sent)
      showToast('你申请的电子发票已提交成功，我们会尽快给您处理')
      events.emit('invoicecreateBack', {})
      await leaveLater()
    },
  })
  const { fields } = form
  const isTyped = () => !isSameText(fields, fields.filled ?? noTitle)

  /** Fills in the picked or default title. Typed words give way only to one that was just picked or changed. */
  const [fillTitle] = newestQuestion(async (isNewest, isPicked = false) => {
    const { type } = fields
    const id = handOver.picked(type) ?? fields.filled?.id ?? 'a'
    if (!$user.token) return
    const reply = await (id === 'a'
      ? api.POSTINVOICEDEFAULT({ type }, InvoiceTitle)
      : api.POSTINVOICEGETREAD({ id }, InvoiceTitle))
    if (!isNewest()) return
    const title = reply?.data
    if (title?.id === undefined) {
      if (isPicked) tellFailure(reply)
      return
    }
    const text = textOf(title)
    const isChanged = fields.filled?.id === id && !isSameText(text, fields.filled)
    if (!isPicked && !isChanged && isTyped()) return
    Object.assign(fields, text, { status: title.status, filled: { id: title.id, ...text } })
  })

  function clearFor(kind: Kind) {
    Object.assign(fields, noTitle, { type: kind, status: '', filled: undefined })
  }

  // A draft that was typed for a company is shown as one for a company, whichever kind was used last.
  if (isTyped() && !handOver.isPickNew) handOver.kind = fields.type
  onShow(() => {
    handOver.isPicking = true
    fields.order_id = handOver.orders ?? fields.order_id
    total.read(fields.order_id)
    const { kind = fields.type } = handOver
    if (kind !== fields.type) clearFor(kind)
    fillTitle(handOver.isPickNew)
    handOver.isPickNew = false
  })

  return {
    form,
    total,
    count: computed(() => fields.order_id.length),

    choose(kind: Kind) {
      if (kind === fields.type) return
      handOver.kind = kind
      clearFor(kind)
      fillTitle()
    },
    submit: () => (fields.order_id.length ? form.submit() : showToast('请选择开具发票的订单')),
  }
}
