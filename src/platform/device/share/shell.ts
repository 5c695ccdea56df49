import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share as PhoneShare } from '@capacitor/share'
import { toBase64 } from '@/platform/device/pictures'
import { askWechat, hasWechat } from '@/platform/shell/wechat'
import type { Share, ShareCard } from '.'

const FRIEND = 0
const MOMENTS = 1
const PREVIEW_PX = 120
const LONGEST_WAIT_MS = 3000

/**
 * WeChat takes links directly. Other apps stand in the phone's own list, and so does WeChat for pictures: its plug-in adds
 * previews to them that are larger than WeChat allows.
 */
export const share: Share = {
  hasApp: async (provider) => provider !== 'weixin' || hasWechat(),

  async send(card) {
    try {
      await (card.provider === 'weixin' && card.type === 0 ? sendToWechat(card) : offerApps(card))
      return true
    } catch (error) {
      console.warn(error)
      return false
    }
  },
}

async function sendToWechat({ scene, title, summary, href, imageUrl }: ShareCard) {
  const place = scene === 'WXSceneTimeline' ? MOMENTS : FRIEND
  const thumbUrl = await drawPreview(imageUrl).catch(() => undefined)
  return askWechat((wechat) =>
    wechat.share({ scene: place, type: 'link', title, description: summary, link: href, thumbUrl }),
  )
}

/** As a data address. WeChat refuses a card with a large picture, and takes one without any. */
async function drawPreview(url: string) {
  const reply = await fetch(url, { signal: AbortSignal.timeout?.(LONGEST_WAIT_MS) })
  const local = URL.createObjectURL(await reply.blob())
  try {
    const picture = Object.assign(new Image(), { src: local })
    await picture.decode()
    const height = (PREVIEW_PX * picture.naturalHeight) / picture.naturalWidth
    const canvas = Object.assign(document.createElement('canvas'), { width: PREVIEW_PX, height })
    canvas.getContext('2d')?.drawImage(picture, 0, 0, PREVIEW_PX, height)
    return canvas.toDataURL('image/jpeg')
  } finally {
    URL.revokeObjectURL(local)
  }
}

async function offerApps({ type, title, summary, href, imageUrl }: ShareCard) {
  const dialogTitle = '分享到'
  if (type === 2) await PhoneShare.share({ title, dialogTitle, files: [await keep(imageUrl)] })
  else await PhoneShare.share({ title, dialogTitle, text: summary, url: href })
}

/** Other apps read files, not addresses. */
async function keep(url: string) {
  const address = await toBase64(await (await fetch(url)).blob())
  const data = address.slice(address.indexOf(',') + 1)
  const { uri } = await Filesystem.writeFile({ path: 'share.png', data, directory: Directory.Cache })
  return uri
}
