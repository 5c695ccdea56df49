const env = import.meta.env

/** A page that the local service serves finds everything under its own address. */
const local = env.MODE === 'standin' ? location : undefined
const apiUrl = local?.origin ?? env.VITE_API_URL ?? ''

/** What the build fixes, and one flag of the running app. */
export const appConfig = {
  /** 1 development, 2 production. */
  isLocal: env.VITE_ENVIRONMENT === 'development' ? 1 : 2,

  // Addresses: scheme and host, nothing behind.
  apiUrl,
  baseUrl: apiUrl,
  websocketUrl: local
    ? `ws://${local.hostname}:${window.standIn?.socketPort}`
    : `${apiUrl.replace(/^http/, 'ws')}:8282`,
  imgUrl: local?.origin ?? env.VITE_IMAGE_URL ?? '',
  imgQnUrl: local?.origin ?? env.VITE_OBJECT_URL ?? '',
  shareUrl: local?.origin ?? env.VITE_WEB_URL ?? '',
  /** The web pages of the development environment. */
  devShareUrl: local?.origin ?? env.VITE_DEV_WEB_URL ?? '',

  appPackage: env.VITE_APP_PACKAGE ?? '',
  /** The page that tells how to follow the service's official account. */
  accountArticle: local ? `${local.origin}/static/official-account.png` : (env.VITE_ACCOUNT_ARTICLE ?? ''),
  /** Customer service: its number, and its web pages for somebody whom they don't know yet. */
  servicePhone: env.VITE_SERVICE_PHONE ?? '',
  webChat: env.VITE_WEB_CHAT ?? '',
  webChatMini: env.VITE_WEB_CHAT_MINI ?? '',
  /** Sign the requests. The key is never sent, logged or shown. */
  config: { appId: env.VITE_APP_ID ?? '', secretKey: env.VITE_SECRET_KEY ?? '' },

  /** The vendor's slide captcha: its script, and the service's account there. */
  captcha: {
    script: env.VITE_CAPTCHA_SCRIPT ?? '',
    SceneId: env.VITE_CAPTCHA_SCENE ?? '',
    prefix: env.VITE_CAPTCHA_PREFIX ?? '',
  },

  loadingTime: 12_000,
  jpushName: 'prod',

  /** A reply has asked for the log-in page: further ones don't ask again. */
  loginModal: false,
}

const { apiUrl: service, imgUrl, imgQnUrl, shareUrl, appPackage, config } = appConfig
const missing = Object.entries({
  VITE_API_URL: service,
  VITE_IMAGE_URL: imgUrl,
  VITE_OBJECT_URL: imgQnUrl,
  VITE_WEB_URL: shareUrl,
  VITE_APP_PACKAGE: appPackage,
  VITE_APP_ID: config.appId,
  VITE_SECRET_KEY: config.secretKey,
}).flatMap(([name, value]) => (value ? [] : name))
if (missing.length) console.error(`This build lacks settings: ${missing.join(', ')}. See .env.example.`)
