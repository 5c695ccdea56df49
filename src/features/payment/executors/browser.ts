import { api } from '@/common/api'
import type { PayMethod, WebPayment } from '@/common/api/payment'
import { shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { handOver } from '@/features/payment/handOver'
import { PayStatus, readOrderStatus } from '@/features/payment/orderStatus'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import type { Executor, Order } from '.'
import { goElsewhere, wayByForm, wayTo } from './away'
import { payPrepared } from './prepare'
import { authorise, payByBridge, payByCode } from './wechat'

const Prepared = shape({ h5_url: 'text', wechatScan: { code_url: 'text' }, wechatMp: 'raw', wap: 'kept', web: 'kept' })

export const payWithWechat: Executor = (order, readStatus = readOrderStatus) => {
  const request = describe(order)
  if (app.insideWechat) return payInsideWechat(order, request)
  if (!app.isDesktop)
    return payPrepared(api.POSTWECHATWAP(request, Prepared), ({ h5_url }) => leave(order, 'wx', wayTo(h5_url)))
  const isPaid = async () => (await readStatus(order.order_sn)) === PayStatus.Paid
  return payPrepared(api.POSTWECHATSCANPAY(request, Prepared), ({ wechatScan }) =>
    payByCode(wechatScan?.code_url ?? '', isPaid),
  )
}

function payInsideWechat(order: Order, request: WebPayment) {
  const openid = $user.userinfo.pay_openid || storage.get('pay_openid')
  if (openid)
    return payPrepared(api.POSTWECHATWP({ ...request, openid }, Prepared), ({ wechatMp }) => payByBridge(wechatMp))
  keep(order, 'wx')
  return authorise({
    request,
    chat: order.chat,
    isOnSheet: order.isOverPage || (!order.chat && !order.returnTo),
    returnPage: order.czhi_type ? 'pages/module_my/wxpay' : order.returnPage,
  })
}

export const payWithAlipay: Executor = (order) => {
  const request = app.isDesktop ? api.POSTALIPAYWEB : api.POSTALIPAYWAP
  return payPrepared(request(describe(order), Prepared), ({ wap, web }) =>
    leave(order, 'ali', wayByForm(app.isDesktop ? web : wap)),
  )
}

async function leave(order: Order, method: PayMethod, go: (() => void) | undefined) {
  keep(order, method)
  storage.set('window_paying', order.order_sn)
  const outcome = await goElsewhere(go)
  storage.remove('window_paying')
  return outcome
}

const keep = (order: Order, method: PayMethod) =>
  handOver(order, method, { pay_list_id: order.service_id, czhi_type: order.czhi_type })

/** With where the provider's page leads: after the payment, and without one. */
function describe({ order_sn, chat, returnTo }: Order): WebPayment {
  const sheet = pages.top?.url ?? ''
  const paid = returnTo ?? (chat ? `/pages/module_utterance/chat?param=${chat}` : sheet)
  // Other addresses may stand in the query.
  return { order_sn, return_url: location.origin + paid, quit_url: location.origin + sheet }
}
