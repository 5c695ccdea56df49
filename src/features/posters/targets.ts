import type { ShareCard } from '@/platform/device/share'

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
