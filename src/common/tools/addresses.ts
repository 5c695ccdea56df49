import { appConfig } from '@/settings'

/** The address of a picture on the image host. Whole addresses stay as they are; nothing stays nothing. */
export const setBaseImage = (path = '') => onHost(appConfig.imgUrl, path)

/** The same for sounds and pictures in the object store. */
export const setBaseNewImage = (path = '') => onHost(appConfig.imgQnUrl, path)

/** Where a payment or a log-in outside the app returns to in a browser. */
export const setBaseUrl = (path = '') => onHost(location.origin, path)

/** The address of a small copy, which the image host makes. What is packed with the app has none. */
export const scaled = (address: string, width: number, height: number) =>
  /^https?:/.test(address) ? `${address}?imageView2/0/w/${width}/h/${height}` : address

/**
 * Whether an address lies with the service, with this app or where the settings allow it. Any other host learns who opens
 * it, when and from where.
 */
export function isOwnHost(address: string) {
  const { apiUrl, imgUrl, imgQnUrl, shareUrl, devShareUrl, otherHosts } = appConfig
  const hosts = [imgUrl, imgQnUrl, apiUrl, shareUrl, devShareUrl, location.origin, ...otherHosts]
  return hosts.some((host) => host && withoutScheme(address).startsWith(`${withoutScheme(host)}/`))
}

const withoutScheme = (address: string) => address.replace(/^https?:/, '')

const onHost = (host: string, path: string) =>
  !path || path.includes('http') ? path : `${host}/${path.replace(/^\//, '')}`
