import { type ShareCard, share } from '@/platform/device/share'
import { showToast } from '@/platform/messages'

/** Where something can be shared. */
export interface Target extends Pick<ShareCard, 'provider' | 'scene'> {
  label: string
  /** The app's name. */
  app: string
}

export const friends: Target = { label: '微信好友', app: '微信', provider: 'weixin', scene: 'WXSceneSession' }
export const moments: Target = { label: '朋友圈', app: '微信', provider: 'weixin', scene: 'WXSceneTimeline' }
export const weibo: Target = { label: '新浪微博', app: '微博', provider: 'sinaweibo', scene: '' }
export const qq: Target = { label: 'QQ', app: 'QQ', provider: 'qq', scene: '' }

/** Whether that app is there; if not, the person is told. */
export async function canReach({ provider, app }: Target) {
  const isThere = await share.hasApp(provider)
  if (!isThere) showToast(`您还未安装${app}客户端, 请先进行安装`)
  return isThere
}
