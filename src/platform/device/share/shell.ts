import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share as PhoneShare } from '@capacitor/share'
import { toBase64 } from '@/platform/device/pictures'
import { hasWechat, startWechat } from '@/platform/shell/wechat'
import type { Share, ShareCard } from '.'

const FRIEND = 0
const MOMENTS = 1

/** WeChat is asked by name; other apps stand in the phone's own list. */
export const share: Share = {
  hasApp: async (provider) => provider !== 'weixin' || hasWechat(),

  async send(card) {
    try {
      await (card.provider === 'weixin' ? sendToWechat(card) : offerApps(card))
      return true
    } catch (error) {
      console.warn(error)
      return false
    }
  },
}

async function sendToWechat({ scene, type, title, summary, href, imageUrl }: ShareCard) {
  const { wechat } = await startWechat()
  const place = scene === 'WXSceneTimeline' ? MOMENTS : FRIEND
  await (type === 2
    ? wechat.share({ scene: place, type: 'image', imageUrl })
    : wechat.share({ scene: place, type: 'link', title, description: summary, link: href, thumbUrl: imageUrl }))
}

async function offerApps({ type, title, summary, href, imageUrl }: ShareCard) {
  if (type === 2) await PhoneShare.share({ title, files: [await keep(imageUrl)] })
  else await PhoneShare.share({ title, text: summary, url: href })
}

/** Other apps read files, not addresses. */
async function keep(url: string) {
  const data = await toBase64(await (await fetch(url)).blob())
  const { uri } = await Filesystem.writeFile({ path: 'share.png', data, directory: Directory.Cache })
  return uri
}
