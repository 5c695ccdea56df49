import { isOwnHost, setBaseImage, setBaseNewImage } from '@/common/tools/addresses'
import noPicture from '@/static/images/no-picture.svg'

/** The address of a picture or sound on the image host. */
export const setImgPath = (path?: string) => pictureAddress(path, setBaseImage)

/** The address of a picture on the object-store host. */
export const setImgNewPath = (path?: string) => pictureAddress(path, setBaseNewImage)

/** Whole seconds of a duration in milliseconds. */
export const msConversion = (ms: number | string = 0) => Math.trunc(Number(ms) * 0.001) || 0

/** The time from now until a date, in its largest unit. */
export function timemove(date: Date | number | string) {
  const seconds = Math.trunc((new Date(date).getTime() - Date.now()) / 1000)
  const [size, unit] = UNITS.find(([size]) => Math.abs(seconds) >= size) ?? [1, '秒']
  return `${Math.trunc(seconds / size) || 0}${unit}`
}

const UNITS: [seconds: number, name: string][] = [
  [86400, '天'],
  [3600, '小时'],
  [60, '分钟'],
]

/** What people send and show comes from the service's own hosts, or it is not loaded. */
function pictureAddress(path: string | undefined, onHost: (path: string) => string) {
  if (!path) return noPicture
  if (isOnPhone(path)) return path
  const address = onHost(path)
  return isOwnHost(address) ? address : noPicture
}

/** Pictures packed with the app, and copies that lie on the phone. */
const isOnPhone = (path: string) => /^(data:|blob:|capacitor:|\.\.\/\.\.\/static\/)/.test(path)
