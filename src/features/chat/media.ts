import { setImgPath } from '@/common/use/filters'
import pictureGone from '@/static/images/picture-gone.svg'

interface Size {
  width: number
  height: number
}

const localCopies = new Map<string, string>()
const sizes = new Map<string, Size>()

/** What was just sent from this phone need not be fetched back. */
export function keepLocalCopy(path: string, address: string, size?: Size) {
  localCopies.set(path, address)
  if (size) sizes.set(path, size)
}

/** The address of a message's picture or recording. Something stands also in the place of a picture that is gone or foreign. */
export function mediaAddress(path = '') {
  const address = localCopies.get(path) ?? setImgPath(path)
  return address === setImgPath() ? pictureGone : address
}

/** Of pictures that were sent from here or seen before: the next time their place is kept exactly. */
export const knownSize = (path: string) => sizes.get(path)

export function rememberSize(path: string, { naturalWidth: width, naturalHeight: height }: HTMLImageElement) {
  if (width && height) sizes.set(path, { width, height })
}
