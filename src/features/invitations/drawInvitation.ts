import { setBaseImage } from '@/common/tools/addresses'
import { drawPicture, loadPicture } from '@/features/posters/canvas'
import { rpxToPixels } from '@/platform/rpx'

/** The service's picture with the person's own code on it, as a data address. Nothing when one of the two is missing. */
export async function drawInvitation(ground?: string, code?: string) {
  if (!ground || !code) return
  const [background, qrcode] = await Promise.all([ground, code].map((path) => loadPicture(setBaseImage(path))))
  if (!background || !qrcode) return
  const width = rpxToPixels(750)
  const height = (background.naturalHeight / background.naturalWidth) * width
  return drawPicture(width, height, async ({ context }) => {
    context.drawImage(background, 0, 0, width, height)
    context.drawImage(qrcode, 0.1373 * width, 0.7796 * height, 0.29 * width, 0.29 * width)
  })
}
