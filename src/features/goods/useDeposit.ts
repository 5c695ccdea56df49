import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import type { PaidOrderFields } from '@/common/api/order'
import type { PayMethod } from '@/common/api/payment'
import { shape } from '@/common/api/shape'
import { tellFailure } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { useSending } from '@/common/use/useSending'
import { $user } from '@/common/user'
import type { Outcome } from '@/features/payment/executors'
import { payThere } from '@/features/payment/executors/app'
import { payPrepared } from '@/features/payment/executors/prepare'
import { chatPath, goOn, tellPaid } from '@/features/payment/goOn'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { PayCoupon } from '@/features/payment/offer'
import { payAtOnce } from '@/features/payment/payAtOnce'
import { toFen } from '@/features/payment/price'
import { offerCoins } from '@/features/payment/usePayment'
import { useStayQuestion } from '@/features/payment/useStayQuestion'
import { showToast } from '@/platform/messages'
import { onReady, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { tellNewPrice } from './order'
import { payOnWeb } from './payOnWeb'

/** These coupons call their amount `money`. */
const Coupon = shape({ ...PayCoupon, money: 'count', havecoupon: 'number' })
const Prepared = shape({ wechat_app: 'raw', app: 'raw' })

/** By the code of the packages that a listener then may sell. */
const deposits: Record<string, string> = {
  ALLTC: '文字和通话成长套餐服务保证金',
  WZTC: '文字成长套餐服务保证金',
  THTC: '通话成长套餐服务保证金',
  MLFW: '文字和通话命理套餐服务保证金',
  WZML: '文字命理套餐服务保证金',
  THML: '通话命理套餐服务保证金',
}

/** It is left with the service, not with another person. */
const nobody = { fid: '0', mark_id: '0' }

/** A listener's deposit: ordered and paid in a single request. */
export function useDeposit() {
  const page = usePage<'pages/module_utterance/payment'>()
  const { type: code = '' } = page.query
  const title = Object.hasOwn(deposits, code) ? deposits[code] : ''
  const leaveLater = useLeaveLater()
  const { isElsewhere, send } = useSending(`deposit_${code}`)
  // An earlier visit to this page was still paying, and has told the result: this one closes, or they would pay twice.
  watch(isElsewhere, (isNow) => isNow || leaveLater(leavePage, 0))

  const coupons = reactive({
    usable: [] as PayCoupon[],
    unusable: [] as PayCoupon[],
    count: 0,
    /** Ticked by the person. */
    chosen: undefined as PayCoupon | undefined,
    /** The coupon that is taken off: the chosen one, or the first until the person has chosen. */
    applied: undefined as PayCoupon | undefined,
  })
  /** The person has ticked a coupon or left it out. */
  let isOwnChoice = false
  /** Before the coupon. */
  const money = ref(0)
  const price = computed(() => Math.max(0, toFen(money.value) - toFen(coupons.applied?.price)) / 100)
  const { methods, method, reset } = useMethods(() => ({ isFree: price.value <= 0, withoutCoins: true }))
  watch(() => coupons.applied?.id, reset)

  const { state, load } = usePageLoad(readOffer, { needsLogin: true })

  async function readMoney() {
    const reply = await api.POSTPACKAGEBZJYPRICE({}, [{ type: 'text', price: 'number!' }])
    return reply?.data?.find(({ type }) => type === code)?.price
  }

  async function readOffer() {
    // Anything else is sold there.
    if (!title) return pages.replace('pages/module_utterance/paymentV', page.query)
    const asked = await readMoney()
    if (asked === undefined) return
    money.value = asked
    const [usable, unusable] = await Promise.all([readCoupons(0), readCoupons(1)])
    if (!usable || !unusable) return
    coupons.usable = usable
    coupons.unusable = unusable
    coupons.count = usable[0]?.havecoupon ?? usable.length
    const former = usable.find(({ id }) => id === coupons.chosen?.id)
    if (coupons.chosen && !former) isOwnChoice = false
    coupons.chosen = former
    coupons.applied = isOwnChoice ? former : usable[0]
    return true
  }

  async function readCoupons(availableactive: 0 | 1) {
    const fields = { order_type: code, listener_uid: nobody.fid, money: String(money.value), availableactive }
    const reply = await api.POSTTCOUPONSLISTUSE(fields, { list: [Coupon] })
    if (reply === null) return
    // A refusal means that there are none. One that takes off a share of the price names no amount: it would be spent,
    // and nothing taken off.
    return (reply.data?.list ?? []).filter(({ money }) => money).map((one) => ({ ...one, price: one.money }))
  }

  function choose(coupon: PayCoupon) {
    isOwnChoice = true
    coupons.chosen = coupon.id === coupons.chosen?.id ? undefined : coupon
    coupons.applied = coupons.chosen
  }

  const hasReturned = ref(false)
  const [submit, isBusy] = useOneAtATime(async () => {
    const asked = await readMoney()
    if (!page.isTop()) return
    if (asked === undefined) return tellFailure(false)
    if (toFen(asked) !== toFen(money.value)) {
      tellNewPrice()
      return load()
    }

    const { id } = $user.userinfo
    const outcome = await send(payBy[method.value])
    // The payer has signed out meanwhile, and another person may be here.
    if (id !== $user.userinfo.id) return
    if (outcome === 'short') return offerCoins(page)
    if (outcome === 'cancelled') return showToast('取消支付')
    if (outcome === 'unpaid') return showToast('支付失败，请重新支付')
    // There is no order that could be asked about.
    if (outcome === 'returned') return showToast('请先确认是否已经支付，避免重复付款')
    if (!outcome || outcome === 'refused' || outcome === 'unsent' || outcome === 'unheard') return
    hasReturned.value = true
    tellPaid(outcome)
    const where = storage.get('pay_back')
    forgetWayBack()
    await leaveLater(() => goOn(where, { ...nobody, payTWtype: 2 }))
  })
  const isAskedToStay = useStayQuestion(computed(() => isBusy.value || hasReturned.value))

  const payBy: Record<PayMethod, () => Promise<Outcome>> = {
    balance: () => payAtOnce(code, price.value, () => api.POSTPAYMENTALL(fields('ye', 'ye'))),
    wx: () => payInBrowser('wx'),
    ali: () => payInBrowser('ali'),
    wechat_app: () =>
      payPrepared(api.POSTPAYMENTALL(fields('wx', 'wechat_app'), Prepared), (order) =>
        payThere('wxpay', order.wechat_app),
      ),
    alipay_app: () =>
      payPrepared(api.POSTPAYMENTALL(fields('ali', 'alipay_app'), Prepared), (order) => payThere('alipay', order.app)),
  }
  const payInBrowser = (type: 'wx' | 'ali') =>
    payOnWeb(type, (channel) => fields(type, channel), chatPath({ ...nobody, payTWtype: 2 }))

  const fields = (type: PaidOrderFields['type'], pay_type: string): PaidOrderFields => ({
    ...nobody,
    uid: $user.userinfo.id ?? 0,
    money: price.value,
    price: String(money.value),
    cate: code,
    chat_time: '0',
    end_type: code,
    type,
    pay_type,
    goods_id: 0,
    coupons_id: coupons.applied?.id ?? '',
    openid: storage.get('pay_openid') ?? '',
    client_type: $user.message_type || 0,
  })

  onReady(() => $user.setScreenShotEnable(true))

  return reactive({
    state: computed(() => (isElsewhere.value ? 'sending' : state.value)),
    ...{ title, load, coupons, choose, money, price },
    ...{ methods, method, submit, isBusy, isAskedToStay },
  })
}
