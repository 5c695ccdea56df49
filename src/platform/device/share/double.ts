import { app } from '@/platform/app'
import { showModal } from '@/platform/messages'
import { phone } from '@/platform/standin/phone'
import type { Share } from '.'

export const share: Share = {
  hasApp: async (provider) =>
    app.platform === 'web' || { weixin: phone.wechat, qq: phone.qq, sinaweibo: true }[provider],

  async send({ provider, scene, title, summary, href }) {
    const place = places[provider] ?? (scene === 'WXSceneTimeline' ? '朋友圈' : '微信好友')
    const content = [title, summary, href].filter(Boolean).join('\n') || '[图片]'
    return (await showModal({ title: `分享到${place}`, content, confirmText: '发送' })) === true
  },
}

const places: Partial<Record<string, string>> = { qq: 'QQ', sinaweibo: '微博' }
