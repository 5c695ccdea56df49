import { api } from '@/common/api'
import type { PaidOrderFields } from '@/common/api/order'
import { readAs } from '@/common/api/shape'
import type { Outcome } from '@/features/payment/executors'
import { goElsewhere, wayByForm, wayTo } from '@/features/payment/executors/away'
import { AUTHORISE_FIRST } from '@/features/payment/executors/codes'
import { payPrepared } from '@/features/payment/executors/prepare'
import { authorise, payByBridge, payByCode } from '@/features/payment/executors/wechat'
import { app } from '@/platform/app'

/** What each channel needs comes in the answer to the order itself, which has no number that could be asked about. */
const channels: Record<string, (data: unknown) => Promise<Outcome>> = {
  wechat_mp: (data) => payByBridge(readAs({ jsApiParameters: 'raw' }, data)?.jsApiParameters),
  wechat_scan: (data) => payByCode(readAs({ qr_url: 'text' }, data)?.qr_url ?? '', async (isNoticed) => isNoticed),
  wechat_wap: (data) => goElsewhere(wayTo(String(data), 'replace')),
  alipay_wap: (data) => goElsewhere(wayByForm(String(data))),
  alipay_web: (data) => goElsewhere(wayByForm(String(data))),
}

function channelOf(type: 'wx' | 'ali') {
  if (type === 'ali') return app.isDesktop ? 'alipay_web' : 'alipay_wap'
  if (app.insideWechat) return 'wechat_mp'
  return app.isDesktop ? 'wechat_scan' : 'wechat_wap'
}

/** Orders and pays in a single request, in a browser. `chat` is where it leads after WeChat's authorisation. */
export function payOnWeb(type: 'wx' | 'ali', fields: (pay_type: string) => PaidOrderFields, chat: string) {
  const channel = channelOf(type)
  const request = fields(channel)
  return payPrepared(api.POSTPAYMENTALL(request, 'raw'), channels[channel], (code) => {
    if (code !== AUTHORISE_FIRST || type !== 'wx') return
    return authorise({ request, chat, scope: app.insideWechat ? 'snsapi_base' : 'snsapi_userinfo' })
  })
}
