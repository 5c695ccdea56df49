/*
 * Stands in for the log-in pages of WeChat and QQ, so that the whole round trip runs locally. A
 * page lists the people its provider knows, each as a link back to redirect_uri with a code and
 * the caller's state. The log-in paths then read the person's id from the end of that code. For
 * WeChat there is also a script whose widget shows the same page in a frame.
 */
import type { ServerResponse } from 'node:http'
import type { Received } from '../engine/http'
import type { Service } from '../engine/service'
import { escapeMarkup } from '../engine/text'

const names = { wechat: '微信', qq: 'QQ' }
const colors = { wechat: '#07C160', qq: '#12B7F5' }
type Provider = keyof typeof names

/** Whom each provider knows: `code` ends in a hyphen and the person's id. */
const known: Record<Provider, number[]> = { wechat: [15, 31], qq: [15] }

/** Plays the log-in pages of others: `/provider/wechat` and `/provider/qq` ask, then go back with `code` and `state`. */
export function serveProvider({ world }: Service, { path, query }: Received, response: ServerResponse) {
  // The path "/provider/qq" splits into "", "provider" and "qq", so the name is at index 2.
  const name = path.split('/')[2]
  // The script is no provider and has no redirect_uri, so it must be answered before the check
  // below, which would give 404.
  if (name === 'wxLogin.js') return response.writeHead(200, { 'content-type': 'text/javascript' }).end(widget)
  const target = query.get('redirect_uri') ?? ''
  if (!(name in names) || !/^(https?:\/)?\//.test(target)) return response.writeHead(404).end()

  const provider = name as Provider
  const choices = known[provider].map((id) => {
    // Choosing 15 at WeChat goes back with code=wechat-15. A missing state is sent back empty.
    const back = `${target}?${new URLSearchParams({ code: `${provider}-${id}`, state: query.get('state') ?? '' })}`
    // Every id in known must exist in the world: taking fields from a missing person would throw.
    const { headimg, nickname } = world.people[id]
    return `<a href="${escapeMarkup(back)}"><img src="${headimg}" alt="">${nickname}</a>`
  })
  // The base target lets a choice made inside the widget's frame move the whole window, not just
  // the frame.
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(`<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><base target="_top">
<title>${names[provider]}登录</title><style>
body { margin: 0; padding: 48px 24px; font: 16px/1.6 sans-serif; color: #333; text-align: center }
h1 { font-size: 20px } p { color: #919191; margin: 0 0 32px }
a, button { display: flex; align-items: center; gap: 12px; width: 100%; max-width: 320px; box-sizing: border-box; margin: 12px auto;
  padding: 12px 16px; border: 0; border-radius: 12px; background: ${colors[provider]}; color: #fff; font: inherit; text-decoration: none }
button { justify-content: center; background: #f2f2f2; color: #333 } img { width: 40px; height: 40px; border-radius: 20px }
</style></head><body><h1>${names[provider]}登录</h1><p>Velqa 申请使用你的昵称和头像</p>
${choices.join('\n')}
<button onclick="history.back()">取消</button></body></html>`)
}

/** WeChat's website log-in: in place of a code to scan, the widget lets one choose who has scanned it. */
const widget = `function WxLogin({ id, redirect_uri, state }) {
  const frame = document.createElement('iframe')
  frame.src = '/provider/wechat?redirect_uri=' + redirect_uri + '&state=' + state
  frame.style.cssText = 'border: 0; width: 320px; height: 420px'
  document.getElementById(id).append(frame)
}`
