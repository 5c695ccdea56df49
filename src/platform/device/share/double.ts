import { showModal } from '@/platform/messages'
import type { Share } from '.'

export const share: Share = {
  async send({ provider, scene, title, summary, href }) {
    const place = provider === 'qq' ? 'QQ' : scene === 'WXSceneTimeline' ? '朋友圈' : '微信好友'
    const content = [title, summary, href].filter(Boolean).join('\n') || '[图片]'
    return (await showModal({ title: `分享到${place}`, content, confirmText: '发送' })) === true
  },
}
