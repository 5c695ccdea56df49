// Each setting is read by its whole name: `import.meta.env` alone would bring every `VITE_…` of the machine that builds.

/** A page that the local service serves finds everything under its own address. */
const local = import.meta.env.MODE === 'standin' ? location : undefined
const apiUrl = local?.origin ?? import.meta.env.VITE_API_URL ?? ''

/** What the build fixes, and one flag of the running app. */
export const appConfig = {
  /** 1 development, 2 production. */
  isLocal: import.meta.env.VITE_ENVIRONMENT === 'development' ? 1 : 2,

  // Addresses: scheme and host, nothing behind.
  apiUrl,
  baseUrl: apiUrl,
  websocketUrl: local
    ? `ws://${local.hostname}:${window.standIn?.socketPort}`
    : `${apiUrl.replace(/^http/, 'ws')}:8282`,
  imgUrl: local?.origin ?? import.meta.env.VITE_IMAGE_URL ?? '',
  imgQnUrl: local?.origin ?? import.meta.env.VITE_OBJECT_URL ?? '',
  shareUrl: local?.origin ?? import.meta.env.VITE_WEB_URL ?? '',
  /** The web pages of the development environment. */
  devShareUrl: local?.origin ?? import.meta.env.VITE_DEV_WEB_URL ?? '',
  /** Where else pictures and sounds may lie. */
  otherHosts: (import.meta.env.VITE_OTHER_HOSTS ?? '').split(','),

  /** Below the home tab: the site's two registrations, and on a listener's tab the way to the directory. */
  webRegistration: import.meta.env.VITE_WEB_REGISTRATION ?? '',
  policeRegistration: import.meta.env.VITE_POLICE_REGISTRATION ?? '',
  rankingPicture: import.meta.env.VITE_RANKING_PICTURE ?? '',

  appPackage: import.meta.env.VITE_APP_PACKAGE ?? '',
  /** The service's account for calls at NetEase; the engine alone gets it. */
  neteaseCallKey: import.meta.env.VITE_NETEASE_CALL_KEY ?? '',
  /** The same at Tencent: a number. */
  tencentCallId: Number(import.meta.env.VITE_TENCENT_CALL_ID ?? 0),
  /** What is seen where the sound of a call is relayed to. */
  callRelayPicture: import.meta.env.VITE_CALL_RELAY_PICTURE ?? '',
  /** The page that tells how to follow the service's official account. */
  accountArticle: local ? `${local.origin}/static/official-account.png` : (import.meta.env.VITE_ACCOUNT_ARTICLE ?? ''),
  /** The app's own page in Apple's store. */
  appStorePage: local ? `${local.origin}/static/app-store.png` : (import.meta.env.VITE_APP_STORE_PAGE ?? ''),
  /** Customer service: its number, its accounts elsewhere, and its web pages for somebody whom they don't know yet. */
  servicePhone: import.meta.env.VITE_SERVICE_PHONE ?? '',
  serviceWechat: local ? 'velqa-help' : (import.meta.env.VITE_SERVICE_WECHAT ?? ''),
  /** A picture of the code that leads to it. */
  serviceWechatCode: local
    ? `${local.origin}/uploads/code/velqa-help.svg`
    : (import.meta.env.VITE_SERVICE_WECHAT_CODE ?? ''),
  serviceQQ: (import.meta.env.VITE_SERVICE_QQ ?? '').split(','),
  webChat: import.meta.env.VITE_WEB_CHAT ?? '',
  webChatMini: import.meta.env.VITE_WEB_CHAT_MINI ?? '',
  /** Sign the requests. The key is never sent, logged or shown. */
  config: { appId: import.meta.env.VITE_APP_ID ?? '', secretKey: import.meta.env.VITE_SECRET_KEY ?? '' },

  /** The vendor's slide captcha: its script, and the service's account there. */
  captcha: {
    script: import.meta.env.VITE_CAPTCHA_SCRIPT ?? '',
    SceneId: import.meta.env.VITE_CAPTCHA_SCENE ?? '',
    prefix: import.meta.env.VITE_CAPTCHA_PREFIX ?? '',
  },

  /** For the shells of phones. */
  shell: {
    channel: import.meta.env.VITE_CHANNEL ?? '',
    wechatId: import.meta.env.VITE_WECHAT_APP_ID ?? '',
    wechatLink: import.meta.env.VITE_WECHAT_APP_LINK ?? '',
    hasPush: Boolean(import.meta.env.VITE_PUSH_KEY),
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
