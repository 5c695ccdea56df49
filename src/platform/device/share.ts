export interface ShareCard {
  provider: 'weixin' | 'qq'
  /** WeChat: a friend, or the person's Moments. */
  scene?: 'WXSceneSession' | 'WXSceneTimeline' | ''
  /** 0 a link with title and summary, 2 a picture. */
  type: 0 | 2
  title: string
  summary?: string
  href: string
  imageUrl: string
}

/** Hands a card to another app. False when it was not shared. */
export async function share(_card: ShareCard): Promise<boolean> {
  return false
}
