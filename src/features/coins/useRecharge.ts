import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import type { RechargeFields } from '@/common/api/user'
import { $store } from '@/common/store'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { tellPaid } from '@/features/payment/goOn'
import { useMethods } from '@/features/payment/methods'
import { askUntilKnown, PATIENCE_MS } from '@/features/payment/orderStatus'
import { expectRecharge, readRechargeStatus } from '@/features/payment/rechargeStatus'
import { usePayment } from '@/features/payment/usePayment'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { type Amount, usePriceList } from './priceList'

/** The place of the amount that can be typed over. */
export const OPEN_PLACE = 12

/** Coins for WeChat or Alipay; one coin is one yuan. `onDone` follows a payment, and the box stays busy until then. */
export function useRecharge(onDone: () => unknown) {
  const { amounts, chosen, load: read } = usePriceList(({ give_text }) => give_text)
  /** An own amount in place of the proposed ones. */
  const own = ref('')
  const { methods, method } = useMethods(() => ({ withoutCoins: true }))

  const { state, load } = usePageLoad(
    async () => {
      const [isThere] = await Promise.all([read(), $store.getWallet()])
      if (isThere && before) goOnWith(before)
      return isThere
    },
    { needsLogin: true, isLive: true },
  )

  /** What the person was paying when the app left for a provider's page, or was reloaded. */
  let before: RechargeFields | undefined
  function goOnWith({ bundle_id, recharge_price }: RechargeFields) {
    before = undefined
    const same = amounts.value.find(({ id, val }) => id === bundle_id && Number(val) === Number(recharge_price))
    if (same) choose(same)
    else own.value = String(recharge_price)
  }

  const isOnOwnPage = usePage().path === 'pages/module_my/skype'
  const { stage, pay } = usePayment<RechargeFields>({
    name: 'recharge',
    readStatus: readRechargeStatus,
    takeUp(request, chosen) {
      before = request
      method.value = chosen
    },
    async placeOrder(fields) {
      const [reply, isExpected] = await Promise.all([
        api.GETUSERRECHARGECREATE(fields, { order_id: 'text!' }),
        expectRecharge(fields),
      ])
      if (!hasSucceeded(reply)) return
      // Without it nobody could say whether it has been paid, and no other amount would be sold until then.
      if (!isExpected) await expectRecharge(fields)
      const order = { order_sn: reply.data.order_id, payTWtype: 2 } as const
      return isOnOwnPage ? { ...order, czhi_type: 1, returnTo: '/pages/module_my/wallet' } : { ...order, czhi_type: 2 }
    },
    async onPaid(outcome) {
      tellPaid(outcome)
      if (outcome === 'reported') await waitForCoins()
      await $store.getWallet()
      await onDone()
      own.value = ''
    },
  })

  /**
   * The service may learn of a payment later than the phone. It is asked until it has, so that nobody is told to buy
   * more.
   */
  function waitForCoins() {
    const end = Date.now() + PATIENCE_MS
    return askUntilKnown(readRechargeStatus, () => Date.now() < end)
  }

  function choose(amount: Amount) {
    chosen.value = amount
    own.value = ''
  }

  const preset = computed(() => Math.trunc(Number(chosen.value?.val)) || 0)
  const total = computed(() => own.value || (Number(chosen.value?.val) > 0 ? chosen.value?.val : 0))

  function submit() {
    const recharge_price = own.value || preset.value
    if (!(Number(recharge_price) >= 1)) return showToast('充值金额不能少于1元')
    const bonus = own.value ? 0 : Number.parseInt(chosen.value?.bonus ?? '', 10) || 0
    return pay(method.value, {
      uid: $user.userinfo.id ?? 0,
      recharge_price,
      price: bonus ? preset.value + bonus : recharge_price,
      cate: 'C',
      type: method.value,
      pay_type: method.value,
      bundle_id: own.value ? '' : (chosen.value?.id ?? ''),
    })
  }

  return reactive({ state, load, amounts, chosen, choose, own, total, methods, method, stage, submit })
}

/** Whole yuan, and at least one. */
export function tidyAmount(text: string) {
  const whole = text.replace('.', '')
  return whole && Number(whole) <= 1 ? '1' : whole
}
