/*
 * Builds the ways into the local cashier and the page it shows. An order travels as a query
 * string: `listFields` opens it into pairs, which go out as an address or as a form, and
 * `cashierPage` reads the same names back. Its buttons post to `/cashier` again with a `result`
 * and the place to go `next`.
 */
import { escapeMarkup } from '../engine/text'

/**
 * These keys make up the type `Provider`, so a new one needs a colour below and a case in
 * `cashierPage`, which takes everything but alipay for wechat.
 */
const names = { wechat: '微信支付', alipay: '支付宝' }
const colors = { wechat: '#07c160', alipay: '#1677ff' }
type Provider = keyof typeof names

interface WaysBack {
  return_url?: string
  quit_url?: string
}

/** The page on which an order is paid in a browser. */
export const cashierAddress = (provider: Provider, order: string, ways: WaysBack = {}) =>
  `/cashier?${new URLSearchParams(listFields(provider, order, ways))}`

/** The same as a form, as Alipay wants it. */
export function cashierForm(order: string, ways: WaysBack) {
  // Values are escaped because a quotation mark would otherwise end the attribute early.
  const fields = listFields('alipay', order, ways).map(
    ([name, value]) => `<input type="hidden" name="${name}" value="${escapeMarkup(value)}">`,
  )
  // The script sends the form as soon as it is read. With POST the query in `action` is kept; a
  // GET form would replace it with the fields.
  return `<form id="alipaysubmit" action="/cashier?charset=UTF-8" method="POST">${fields.join('')}<input type="submit" value="ok" style="display:none"></form><script>document.forms['alipaysubmit'].submit()</script>`
}

/**
 * Spreading the parsed order yields decoded pairs, so `order_sn=P1&amount=60.00` becomes two
 * entries between the provider and the ways back. Both callers encode them anew in their own
 * manner.
 */
const listFields = (provider: Provider, order: string, { return_url = '', quit_url = '' }: WaysBack) => [
  ['provider', provider],
  ...new URLSearchParams(order),
  ['return_url', return_url],
  ['quit_url', quit_url],
]

/** Without a way back the page stays, as on the phone that has scanned the code. */
export function cashierPage(asked: URLSearchParams, isPaid: boolean) {
  const get = (name: string) => asked.get(name) ?? ''
  const provider = get('provider') === 'alipay' ? 'alipay' : 'wechat'
  const again = `/cashier?${asked}`
  // With no `return_url` the next address is this page itself, which then shows the order as it
  // stands. The address is encoded first and escaped second, since its ampersands end up inside an
  // attribute.
  const settle = (result: string, next: string) =>
    escapeMarkup(`/cashier?${new URLSearchParams({ order_sn: get('order_sn'), result, next: next || again })}`)
  const buttons = `<form method="post" action="${settle('paid', get('return_url'))}"><button class="pay">付款</button></form>
<form method="post" action="${settle('failed', get('return_url'))}"><button>付款失败</button></form>
${get('quit_url') && `<a href="${escapeMarkup(get('quit_url'))}">取消</a>`}`
  return `<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${names[provider]}</title><style>
body { margin: 0; padding: 56px 24px; font: 16px/1.6 sans-serif; color: #1c1f23; text-align: center }
h1 { margin: 0 0 32px; font-size: 18px; color: ${colors[provider]} } p { margin: 0; color: #7a828a }
strong { display: block; margin: 4px 0 40px; font-size: 40px; line-height: 1.3 }
button, a { display: block; width: 100%; max-width: 320px; box-sizing: border-box; margin: 12px auto; padding: 12px; border: 0;
  border-radius: 24px; background: #f2f3f5; color: inherit; font: inherit; text-decoration: none }
.pay { background: ${colors[provider]}; color: #fff }
</style></head><body><h1>${names[provider]}</h1><p>${escapeMarkup(get('subject'))}</p><strong>￥${escapeMarkup(get('amount'))}</strong>
${isPaid ? '<p>已付款</p>' : buttons}</body></html>`
}

/** What WeChat's bridge asks for; the local one reads the order from `package`. */
export const forBridge = (order: string) => ({
  appId: 'wx-local',
  timeStamp: String(Math.floor(Date.now() / 1000)),
  nonceStr: 'local',
  package: order,
  signType: 'RSA',
  paySign: 'local',
})
