import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { handOver } from './handOver'
import { checkTitle, InvoiceTitle, type Kind, kindOf, noTitle, type TitleText, textOf } from './title'

const checksOf = (kind: Kind, title: TitleText) => {
  const { missing, wrong } = checkTitle(kind, title)
  return [...missing, ...wrong]
}

/** Whatever the answer is, the list beneath is read again and shows whether the change was made. */
const changeList = (request: Promise<Answer>) => request.finally(() => events.emit('invoiceaddBack', {}))

/** All that the person has of one kind. */
const readTitles = async (type: Kind) =>
  (await api.POSTINVOICEHEAD({ page: 1, limit: 100, type }, { list: [{ id: 'id' }] }))?.data?.list

/** What happens once the list of titles has changed. */
function useReturn() {
  const leaveLater = useLeaveLater()
  return async (news: string) => {
    showToast(news, { icon: 'success' })
    await leaveLater(leavePage, 0)
  }
}

/** A further title, of the kind that the page is opened for. */
export function useNewTitle() {
  const kind = kindOf(usePage<'pages/module_my/invoiceadd' | 'pages/module_my/invoicetrim'>().query.type)
  const goBack = useReturn()
  const { apply } = useApplyOnce({
    name: `invoiceTitle${kind}`,
    // When no answer comes, the list tells whether the title has arrived: it must not be there twice.
    count: async () => (await readTitles(kind))?.length,
    send: (title: TitleText & { status: number }) => api.POSTINVOICEADD({ type: `${kind}`, ...title }),
  })
  const form = useForm({
    fields: { ...noTitle, status: 0 },
    draft: `invoiceTitle_new${kind}`,
    checks: (title) => checksOf(kind, title),
    send: (title) => changeList(apply(title)),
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
    const isGone = async () => (await readTitles(form.fields.type))?.every((title) => title.id !== id)
    if (!hasSucceeded(await changeList(orArrived(api.POSTINVOICEDELETE({ id }), isGone)))) return
    form.giveUp()
    handOver.forget(id)
    await goBack('删除成功')
  })

  return { form, remove, isRemoving }
}
