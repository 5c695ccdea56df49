import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { tellPaid } from '@/features/payment/goOn'
import { useMethods } from '@/features/payment/methods'
import { toStatus } from '@/features/payment/orderStatus'
import { usePayment } from '@/features/payment/usePayment'
import { onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

const PAID = 2

/** Pays the order for a test, and leads on to its questions. */
export function useExamPayment() {
  const page = usePage<'pages/module_home/exam/skype'>()
  const { order_sn = '', id = '' } = page.query
  const leaveLater = useLeaveLater()
  page.title.value = '选择支付方式'

  const exam = ref<{ name: string; price?: number | string; image?: string }>()
  const { state, load } = usePageLoad(readExam, { needsLogin: true })
  async function readExam() {
    const known = storage.get('pay_param')
    if (known?.order_sn === order_sn) exam.value = known
    else {
      // The address may come from a link: it can name another test than the order does, or the order of somebody else.
      const order = await api.POSTEXAMORDERREAD({ order_sn }, { question: { id: 'id' } })
      const ordered = order?.data?.question
      if (!ordered) return
      const reply = await api.POSTEXAMQUESTIONREAD(ordered, { name: 'text', price: 'value', cover: 'text?' })
      if (reply && reply.code === 1 && reply.data) exam.value = { ...reply.data, image: reply.data.cover }
    }
    return exam.value
  }

  const { methods, method } = useMethods()
  const {
    stage,
    method: paidWith,
    pay,
    close,
  } = usePayment({
    name: `exam ${order_sn}`,
    isChecked: 'reports',
    takeUp: (_, chosen) => {
      method.value = chosen
    },
    placeOrder: async () => ({ order_sn, payTWtype: 2, returnPage: 'pages/module_home/exam/wxapp' }),
    async readStatus() {
      const reply = await api.POSTEXAMORDERREAD({ order_sn }, { pay_status: 'number' })
      return toStatus(reply, ({ pay_status }) => pay_status === PAID)
    },
    onPaid(outcome) {
      tellPaid(outcome)
      return begin()
    },
  })
  /** Opens the questions after the payment, or at a tap on the result if that did not work. */
  const [begin, isLeaving] = useOneAtATime(() =>
    leaveLater(() => pages.replace('pages/module_home/exam/begin', { payback: 1, order_sn, id })),
  )
  onShow(() => $user.token && $store.getWallet())

  return reactive({
    ...{ exam, state, load, methods, method },
    ...{ stage, paidWith, begin, close, submit: () => pay(method.value, {}) },
    /** Not shown while the questions open: a tap meant for its button would hit the first question. */
    result: computed(() => (isLeaving.value ? 'ready' : stage.value)),
  })
}
