import { ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { showLoading, showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'
import { type Address, pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import type { Outcome } from './executors'
import { payPrepared } from './executors/prepare'
import { payByBridge } from './executors/wechat'
import { goOn } from './goOn'
import { forgetWayBack } from './handOver'
import { comeBack } from './lateResults'

/** WeChat has opened this page and says who pays: makes the payment that was waiting for that, and leads on. */
export function useWechatReturn(sold: 'order' | 'coins' | 'exam') {
  const leaveLater = useLeaveLater()
  /** The payment was not made. The page then shows a way back, also to a person who had to log in meanwhile. */
  const hasFailed = ref(false)

  onLoad(async ({ code, state }) => {
    const request = takeRequest(state)
    const outcome = code && request && (await pay(code, request))
    if (outcome === 'reported' || outcome === 'free') return succeed(request?.order_sn)

    if (outcome === 'cancelled' || outcome === 'returned') {
      if (sold === 'order') api.POSTORDEREXITPAY({ order_id: storage.get('order_sn') ?? '' })
      showToast(outcome === 'cancelled' ? '取消支付' : '支付失败，请重新支付')
    } else if (!outcome) showToast('支付没有完成，请重新支付')
    hasFailed.value = true
    await leaveLater(goBack, 0)
  })

  async function pay(code: string, request: object): Promise<Outcome> {
    const stopWaiting = showLoading('正在支付', { mask: true })
    const reply = await api.POSTWECGATOFFOPENID({ code }, { openid: 'text!' }).finally(stopWaiting)
    if (!hasSucceeded(reply)) return 'unsent'
    const { openid } = reply.data
    storage.set('pay_openid', openid)
    const payment = { ...request, openid, client_type: $user.message_type || 0 }
    return payPrepared(api.POSTWECHATWP(payment, { wechatMp: 'raw' }), ({ wechatMp }) => payByBridge(wechatMp))
  }

  async function succeed(order_sn: unknown) {
    const where = storage.get('pay_back')
    const isInPlace = storage.get('czhi_type') === 2
    forgetWayBack()
    if (order_sn) storage.set('window_paying', String(order_sn))
    // The payment sheet of a test finds out by itself whether it is paid, and leads on.
    if (sold === 'exam') return leaveLater(goBack, 0)
    if (order_sn) comeBack(true)
    await leaveLater(() => {
      if (sold === 'coins') return isInPlace ? goBack() : pages.replace('pages/module_my/wallet')
      if (where && ['train', 'course', 'packageDetails'].includes(where)) return goBack()
      const [, , , fid = '', mark_id = '', , kind] = (storage.get('pay_option') ?? '').split('/')
      return goOn(where, { fid, mark_id, payTWtype: kind === '1' ? 1 : 2 })
    })
  }

  return { hasFailed, goBack }
}

/** The waiting request, once and only for its own `state`: a stranger's link must neither pay nor change it. */
function takeRequest(state: string | undefined) {
  if (!state || state !== storage.get('pay_state')) return
  const request = storage.get('pay_data')
  storage.remove('pay_data')
  storage.remove('pay_state')
  return request
}

/** To where the purchase began. */
const goBack = () => pages.relaunch((storage.get('pay_from') || 'pages/home/home') as Address)
