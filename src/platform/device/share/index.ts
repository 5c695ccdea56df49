import { createPort } from '@/platform/port'

export interface ShareCard {
  provider: 'weixin' | 'qq' | 'sinaweibo'
  /** WeChat: to a friend, or to the person's Moments. */
  scene?: 'WXSceneSession' | 'WXSceneTimeline' | ''
  /** 0 a link with title and summary, 2 a picture. */
  type: 0 | 2
  title?: string
  summary?: string
  href?: string
  imageUrl: string
}

export interface Share {
  /** Whether that app is on the phone. A browser does not know, and offers its own list. */
  hasApp(provider: ShareCard['provider']): Promise<boolean>
  /** Hands a card to another app; a browser offers its own list of apps. False when nothing was shared. */
  send(card: ShareCard): Promise<boolean>
}

export const share = createPort<Share>({
  hasApp: async () => true,
  async send({ type, title, summary, href, imageUrl }) {
    try {
      await navigator.share({ title, text: summary, url: (type === 0 && href) || imageUrl })
      return true
    } catch {
      return false
    }
  },
})
