import { createPort } from '@/platform/port'

/** What a friend sees of a page that somebody passes on by WeChat's own menu. */
export interface WechatCard {
  title: string
  desc: string
  link: string
  imgUrl: string
}

/** The service's word that this page may talk to WeChat. */
export interface WechatSignature {
  debug?: boolean
  appId: string
  timestamp: number
  nonceStr: string
  signature: string
}

export interface WechatCards {
  /** Inside WeChat's browser: the card for friends and for the Moments. False when WeChat has refused it. */
  offer(card: WechatCard, signature: WechatSignature): Promise<boolean>
}

export const wechatCards = createPort<WechatCards>({
  async offer(card, signature) {
    const { default: wechat } = await import('weixin-js-sdk')
    return new Promise((resolve) => {
      wechat.error(() => resolve(false))
      wechat.ready(() => {
        const told = { ...card, success() {} }
        wechat.updateAppMessageShareData(told)
        wechat.updateTimelineShareData(told)
        resolve(true)
      })
      wechat.config({ ...signature, jsApiList: ['updateAppMessageShareData', 'updateTimelineShareData'] })
    })
  },
})
