import { api } from '@/common/api'
import type { PayMethod, WebPayment } from '@/common/api/payment'
import { shape } from '@/common/api/shape'
import { handOver } from '@/features/payment/handOver'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import type { Executor, Order } from '.'
import { payElsewhere, wayByForm, wayTo } from './away'
import { payPrepared } from './prepare'

const Prepared = shape({ h5_url: 'text', wap: 'text', web: 'text' })

export const payWithWechat: Executor = (order) =>
  payPrepared(api.POSTWECHATWAP(describe(order), Prepared), ({ h5_url }) => leave(order, 'wx', wayTo(h5_url)))

export const payWithAlipay: Executor = (order) => {
  const request = app.isDesktop ? api.POSTALIPAYWEB : api.POSTALIPAYWAP
  return payPrepared(request(describe(order), Prepared), ({ wap, web }) =>
    leave(order, 'ali', wayByForm(app.isDesktop ? web : wap)),
  )
}

function leave(order: Order, method: PayMethod, go: (() => void) | undefined) {
  handOver(order, method, { pay_list_id: order.service_id, czhi_type: order.czhi_type })
  return payElsewhere(order.order_sn, go)
}

/** With where the provider's page leads: after the payment, and without one. */
function describe({ order_sn, chat, returnTo }: Order): WebPayment {
  const sheet = pages.top?.url ?? ''
  const paid = returnTo ?? (chat ? `/pages/module_utterance/chat?param=${chat}` : sheet)
  // Other addresses may stand in the query.
  return { order_sn, return_url: location.origin + paid, quit_url: location.origin + sheet }
}
