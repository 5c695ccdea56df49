import { setImgPath } from '@/common/use/filters'

const localCopies = new Map<string, string>()

/** What was just sent from this phone need not be fetched back. */
export function keepLocalCopy(path: string, address: string) {
  localCopies.set(path, address)
}

/** The address of a message's picture or recording. */
export function mediaAddress(path: string) {
  const isWhole = path.includes('http') || path.startsWith('/') || path.startsWith('blob:')
  return localCopies.get(path) ?? setImgPath(isWhole ? path : `/${path}`)
}
