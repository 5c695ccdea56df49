import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { app } from '@/platform/app'
import { nextReturn, phone } from './phone'
import { shellSettings } from './settings'

/** Whether WeChat's app is there. Nothing of WeChat's own runs for that. */
export async function hasWechat() {
  if (!shellSettings.wechatId) return false
  return (await phone.hasApp({ id: app.platform === 'ios' ? 'weixin://' : 'com.tencent.mm' })).isThere
}

/** How long WeChat's answer may take once the person is back. */
const ANSWER_MS = 3000

let start: Promise<void> | undefined

/**
 * Log-in, sharing and payment. Rejects when WeChat does not take the app, or the person cancels. WeChat tells nothing of
 * people who come back by another way than its own: then there is no answer.
 */
export async function askWechat<Answer>(request: (wechat: typeof CapacitorWechat) => Promise<Answer>) {
  start ??= CapacitorWechat.initialize({ appId: shellSettings.wechatId, universalLink: shellSettings.wechatLink })
  await start.catch((error) => {
    start = undefined
    throw error
  })
  const isBack = nextReturn().then(() => new Promise<void>((resolve) => setTimeout(resolve, ANSWER_MS)))
  return Promise.race([request(CapacitorWechat), isBack])
}
