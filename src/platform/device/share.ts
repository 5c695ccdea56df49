export interface ShareCard {
  provider: 'weixin' | 'qq'
  /** WeChat: to a friend, or to the person's Moments. */
  scene?: 'WXSceneSession' | 'WXSceneTimeline' | ''
  /** 0 a link with title and summary, 2 a picture. */
  type: 0 | 2
  title?: string
  summary?: string
  href?: string
  imageUrl: string
}

/** Hands a card to another app; a browser offers its own list of apps. False when nothing was shared. */
export async function share(card: ShareCard): Promise<boolean> {
  if (import.meta.env.MODE === 'standin') return (await import('@/platform/doubles/share')).share(card)
  try {
    await navigator.share({ title: card.title, text: card.summary, url: card.href || card.imageUrl })
    return true
  } catch {
    return false
  }
}
