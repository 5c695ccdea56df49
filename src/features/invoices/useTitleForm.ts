import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { toPlainText } from '@/platform/view/richText'
import { handOver } from './handOver'
import { COMPANY, checkTitle, InvoiceTitle, type Kind, kindOf, noTitle, type TitleText, textOf } from './title'

const checksOf = (kind: Kind, title: TitleText) => {
  const { missing, wrong } = checkTitle(kind, title)
  return [...missing, ...wrong]
}

/** When the answer is lost, the list beneath is read again and shows whether the change was made. */
async function changeList(request: Promise<Answer>) {
  const reply = await request
  if (reply === null) events.emit('invoiceaddBack', {})
  return reply
}

/** Whether the title has been saved after all. Without that check another tap would add it twice. */
async function isKept(kind: Kind, { name, taxpayer, contact }: TitleText) {
  const fields = { page: 1, limit: 10, type: kind }
  const reply = await api.POSTINVOICEHEAD(fields, { list: [{ name: 'text', taxpayer: 'text', contact: 'text' }] })
  return reply?.data?.list?.some(
    (kept) =>
      toPlainText(kept.name) === name &&
      (kind === COMPANY ? toPlainText(kept.taxpayer) === taxpayer : kept.contact === contact),
  )
}

/** What happens once the list of titles has changed. */
function useReturn() {
  const leaveLater = useLeaveLater()
  return async (news: string) => {
    showToast(news, { icon: 'success' })
    events.emit('invoiceaddBack', {})
    await leaveLater(leavePage, 0)
  }
}

/** A further title, of the kind that the page is opened for. */
export function useNewTitle() {
  const kind = kindOf(usePage<'pages/module_my/invoiceadd' | 'pages/module_my/invoicetrim'>().query.type)
  const goBack = useReturn()
  const form = useForm({
    fields: { ...noTitle, status: 0 },
    draft: `invoiceTitle_new${kind}`,
    checks: (title) => checksOf(kind, title),
    send: (title) =>
      orArrived(changeList(api.POSTINVOICEADD({ type: `${kind}`, ...title })), () => isKept(kind, title)),
    onTaken: () => goBack('添加成功'),
  })
  return { kind, form }
}

/** A title that is kept already. Its kind stays. */
export function useKeptTitle() {
  const id = Number(usePage<'pages/module_my/invoiceadd' | 'pages/module_my/invoicetrim'>().query.id)
  const goBack = useReturn()
  const form = useForm({
    fields: { ...noTitle, status: 0, type: kindOf(0) },
    draft: `invoiceTitle_${id}`,
    async read() {
      const title = (await api.POSTINVOICEGETREAD({ id }, { ...InvoiceTitle, type: 'count' }))?.data
      return title?.id !== undefined && { ...textOf(title), status: title.status, type: kindOf(title.type) }
    },
    checks: ({ type, ...title }) => checksOf(type, title),
    send: (title) => changeList(api.POSTINVOICEUPDATE({ ...title, id })),
    onTaken: () => goBack('修改成功'),
  })

  const [remove, isRemoving] = useOneAtATime(async () => {
    if (!(await showModal({ title: '温馨提示', content: '确认要删除该抬头吗？' }))) return
    if (!hasSucceeded(await changeList(api.POSTINVOICEDELETE({ id })))) return
    form.giveUp()
    handOver.forget(id)
    await goBack('删除成功')
  })

  return { form, remove, isRemoving }
}
