import { phone } from '@/platform/standin/phone'
import type { WechatCards } from '.'

/** The window remembers what WeChat's menu would send: `velqa.device().card`. */
export const wechatCards: WechatCards = {
  async offer(card, { signature }) {
    if (signature) phone.card = card
    return Boolean(signature)
  },
}
