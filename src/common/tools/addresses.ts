import { appConfig } from '@/settings'

/** The address of a picture on the image host. Whole addresses stay as they are; nothing stays nothing. */
export const setBaseImage = (path = '') => onHost(appConfig.imgUrl, path)

/** The same for sounds and pictures in the object store. */
export const setBaseNewImage = (path = '') => onHost(appConfig.imgQnUrl, path)

/** Where a payment or a log-in outside the app returns to in a browser. */
export const setBaseUrl = (path = '') => onHost(location.origin, path)

const onHost = (host: string, path: string) =>
  !path || path.includes('http') ? path : `${host}/${path.replace(/^\//, '')}`
