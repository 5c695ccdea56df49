import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { holds, type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { keepCursor } from '@/common/use/keepCursor'
import { leavePage } from '@/common/use/leavePage'
import { onReconnect } from '@/common/use/onReconnect'
import { earlier, toldOrNone, useApplyOnce } from '@/common/use/useApplyOnce'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { toFen } from '@/features/payment/price'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const Situation = shape({
  /** The bank account as it was reviewed. */
  card: { status: 'number', missreason: 'text' },
  /** "no" without a bank account. */
  isY: 'text',
  /** What can be withdrawn. */
  money: 'text?',
  tips: ['text'],
  tip: { two: 'text' },
})

interface Fee {
  amount: string
  tax?: string | number
  tax_amount?: string | number
}

export function useWithdrawal() {
  const page = usePage()
  const situation = shallowRef<Shaped<typeof Situation>>({ isY: '' })
  const all = computed(() => situation.value.money ?? '0.00')
  const amount = ref('')
  const isAgreed = ref(false)

  const { state, load, send } = usePageLoad(
    async () => {
      const data = (await api.POSTTIXIANINFO({}, Situation))?.data
      // Without a bank account nothing else may be told.
      if (data?.isY !== 'no' && !holds(data, 'money')) return
      situation.value = data
      return true
    },
    { needsLogin: true, isLive: true, sends: 'withdrawal' },
  )

  /** The fee that the service has told last. It holds only for its own amount. */
  const told = shallowRef<Fee>({ amount: '', tax: 0 })
  const fee = computed(() => (told.value.amount === amount.value ? told.value : undefined))
  const asking = shallowRef<{ answer: Promise<unknown> }>()

  function askFee() {
    const own = { answer: readFee(amount.value) }
    asking.value = own
    return own.answer.finally(() => {
      if (asking.value === own) asking.value = undefined
    })
  }
  /** The fee could not be read. */
  const lacksFee = computed(() => !fee.value && !asking.value)
  onReconnect(() => lacksFee.value && askFee())

  async function readFee(of: string) {
    const reply = await api.POSTWITHDRAWCALCTAC({ amount: of }, { tax: 'value', tax_amount: 'value' })
    if (reply?.data?.tax_amount !== undefined && of === amount.value) told.value = { amount: of, ...reply.data }
  }

  function write(text: string) {
    // The balance may have a comma, which no amount has.
    const most = all.value.replaceAll(',', '')
    // A further 0 behind its decimals makes it no larger, yet is no sum of money.
    amount.value = toFen(text) > toFen(most) || text.startsWith(most) ? most : text.replaceAll(',', '')
    return askFee()
  }

  const opened = Date.now()
  const leaveLater = useLeaveLater()
  const { apply, isUnheard } = useApplyOnce({
    name: 'withdrawal',
    // The same amount again, after the page was opened anew, is another withdrawal.
    about: ({ amount }) => [amount, opened],
    async count(before) {
      const fields = { product_cate: '', start_time: '', end_time: '', limit: 20, page: 1, type: 2, cate: 0 }
      const reply = await api.POSTBILLWITHDRAWLIST(fields, { count: 'count' })
      return toldOrNone(reply, reply?.data?.count, before)
    },
    send: (fields: { all: string; amount: string }) => api.POSTAPPAYTIXIANV(fields),
  })

  const [submit, isBusy] = useOneAtATime(async () => {
    const fault = findFault()
    if (fault) return showToast(fault)
    if (!(await send(attempt))) return
    // The listener has opened the page anew meanwhile: the message says which withdrawal has succeeded.
    const isBegunAnew = !page.isTop() && pages.isTop(page.path)
    if (isBegunAnew) showToast(earlier.msg, { duration: 3000 })
    else showToast('提交成功', { icon: 'success' })
    // The listener has gone back already: the page that they see needs the new balance.
    if (!page.isTop()) $store.getWallet()
    await leaveLater()
  })
  keepCursor(isBusy)

  async function attempt() {
    await asking.value?.answer
    if (!fee.value) await askFee()
    // Nothing is sent before the listener has seen what will arrive after the fee.
    if (!fee.value) return tellFailure(null)
    if (hasSucceeded(await apply({ all: all.value, amount: amount.value }))) return true
    // The balance may have changed: reads it again.
    load()
  }

  function findFault() {
    if (!isAgreed.value) return '请阅读并同意协议后再提现'
    // An earlier tap may have withdrawn what is missing now: then this one tells so.
    const left = isUnheard() ? Number.POSITIVE_INFINITY : toFen(all.value)
    if (!left) return '可提现余额不足，提现失败'
    if (!amount.value) return '请输入提现金额'
    if (toFen(amount.value) > left) return '提现金额不能大于可提现余额'
  }

  /** Why the listener cannot withdraw now. Shown until the reason has gone, or they leave. */
  const obstacle = computed(() => {
    if (state.value !== 'ready') return
    const { card, isY } = situation.value
    if (isY === 'no')
      return {
        text: '您还未设置收益结算方式',
        yes: '去设置',
        no: '下次设置',
        path: 'pages/module_my/settlement',
      } as const
    if (card?.status === 0)
      return {
        text: '您设置的收益结算方式还在审核当中，请您耐心等待，或者联系客服了解详情',
        yes: '联系客服',
        no: '我知道了',
        path: 'pages/module_home/contact',
      } as const
    if (card?.status === 2)
      return {
        text: `您设置的收益结算方式已被驳回\n驳回理由：${card.missreason}\n请您重新提交，或者联系客服了解详情`,
        yes: '重新提交',
        no: '我知道了',
        path: 'pages/module_my/settlement',
      } as const
  })
  const [giveUp] = useOneAtATime(async () => page.isTop() && leavePage())

  return reactive({
    state,
    load,
    all,
    amount,
    isAgreed,
    fee,
    lacksFee,
    askFee,
    rate: computed(() => situation.value.tip?.two),
    tips: computed(() => situation.value.tips),
    write,
    submit,
    isBusy,
    obstacle,
    overcome: () => obstacle.value && pages.push(obstacle.value.path),
    giveUp,
  })
}
