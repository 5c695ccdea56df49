import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { app } from '@/platform/app'
import { phone } from './phone'
import { shellSettings } from './settings'

/** Whether WeChat's app is there. Nothing of WeChat's own runs for that. */
export async function hasWechat() {
  if (!shellSettings.wechatId) return false
  if (app.platform === 'ios') return (await CapacitorWechat.isInstalled()).installed
  return (await phone.hasApp({ id: 'com.tencent.mm' })).isThere
}

let start: Promise<void> | undefined

/** For log-in, sharing and payment. Rejects when WeChat does not take the app. */
export async function startWechat() {
  start ??= CapacitorWechat.initialize({ appId: shellSettings.wechatId, universalLink: shellSettings.wechatLink })
  await start.catch((error) => {
    start = undefined
    throw error
  })
  return { wechat: CapacitorWechat }
}
