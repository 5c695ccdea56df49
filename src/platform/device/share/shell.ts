import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share as PhoneShare } from '@capacitor/share'
import { toBase64 } from '@/platform/device/pictures'
import { askWechat, hasWechat } from '@/platform/shell/wechat'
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

function sendToWechat({ scene, type, title, summary, href, imageUrl }: ShareCard) {
  const place = scene === 'WXSceneTimeline' ? MOMENTS : FRIEND
  const link = { title, description: summary, link: href, thumbUrl: imageUrl || undefined }
  return askWechat((wechat) =>
    wechat.share(type === 2 ? { scene: place, type: 'image', imageUrl } : { scene: place, type: 'link', ...link }),
  )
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
