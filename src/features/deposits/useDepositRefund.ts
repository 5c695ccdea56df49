import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { toldOrNone, useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { readRefunds } from './refunds'

const Deposit = shape({ sid: 'text!', title: 'text' })
type Deposit = Shaped<typeof Deposit>

/** One application takes two deposits: the second of the list, and one of the others. */
const placeOf = (index: number) => (index === 1 ? 'order_id2' : 'order_id')

/** A listener who has closed their packages gets the deposits back. */
export function useDepositRefund() {
  const { query } = usePage<'pages/module_my/refund_bzj'>()
  const deposits = shallowRef<Deposit[]>([])
  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: 'deposit',
    about: ({ order_id, order_id2 }) => [order_id, order_id2],
    async count(before) {
      const reply = await readRefunds()
      return toldOrNone(reply, reply?.data?.length, before)
    },
    send: (fields: { order_id: string; order_id2: string; contact: string; backreason: string }) =>
      api.POSTREFUNDADD(fields),
  })

  /** Takes only deposits that the service still offers: a draft may name older ones. */
  function choose({ order_id, order_id2 }: { order_id: string; order_id2: string }) {
    const chosen = [order_id, order_id2].filter((id) => deposits.value.some(({ sid }) => sid === id))
    return { order_id: chosen[0] ?? '', order_id2: chosen[1] ?? '' }
  }

  const form = useForm({
    fields: { order_id: '', order_id2: '', contact: '', backreason: '' },
    draft: 'depositRefund',
    async read() {
      const type = query.type === 'taocan' ? 1 : 2
      const reply = await api.POSTREFUNDITEM({ type }, { item: [Deposit] })
      if (!reply?.data) return
      deposits.value = reply.data.item ?? []
      return {}
    },
    checks: ({ contact, backreason, ...chosen }) => [
      [choose(chosen).order_id, 'order_id', '请选择退款项目'],
      [contact, 'contact', '请输入联系方式'],
      [backreason, 'backreason', '请输入退款原因'],
    ],
    send: ({ contact, backreason, ...chosen }) => apply({ ...choose(chosen), contact, backreason }),
    async onTaken() {
      showToast('申请成功,我们会在24小时内完成审核')
      await leaveLater()
    },
  })

  const isChosen = (index: number) => form.fields[placeOf(index)] === deposits.value[index].sid
  return reactive({
    form,
    deposits,
    isChosen,
    toggle(index: number) {
      form.fields[placeOf(index)] = isChosen(index) ? '' : deposits.value[index].sid
    },
  })
}
