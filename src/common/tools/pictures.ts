import { rpxToPixels } from '@/platform/rpx'
import { isOwnHost, setBaseImage } from './addresses'

/** Full screen, to swipe. */
export async function showImage(addresses: string[], index = 0) {
  const { previewPictures } = await import('@/platform/device/pictures')
  previewPictures(addresses, index)
}

/** How large a picture of a chat shows, in pixels, within limits of 750 to the width. Empty when it cannot be read. */
export async function setPicSize(path: string, maxWidth = 350, maxHeight = 350) {
  const { pictureSize } = await import('@/platform/device/pictures')
  const address = setBaseImage(path)
  const size = isOwnHost(address) && (await pictureSize(address).catch(() => undefined))
  if (!size) return {}

  const width = rpxToPixels(maxWidth)
  const height = rpxToPixels(maxHeight)
  if (size.width <= width && size.height <= height) return size
  const ratio = size.width / size.height
  return ratio > 1 ? { width, height: width / ratio } : { width: height * ratio, height }
}
