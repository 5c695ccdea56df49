import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { app } from '@/platform/app'
import { shellSettings } from './settings'

let start: Promise<void> | undefined

/** Whether WeChat's app can be used: for log-in, sharing and payment. */
export async function hasWechat() {
  const { wechatId: appId, wechatLink: universalLink } = shellSettings
  if (!appId) return false
  try {
    start ??= CapacitorWechat.initialize({ appId, universalLink })
    await start
    return (await CapacitorWechat.isInstalled()).installed
  } catch (error) {
    console.warn(app.platform === 'ios' && !universalLink ? 'WeChat needs VITE_WECHAT_APP_LINK.' : error)
    start = undefined
    return false
  }
}
