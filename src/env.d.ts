/** Settings of the build, told in `.env.example`. */
interface ImportMetaEnv {
  readonly VITE_API_URL?: string
  readonly VITE_IMAGE_URL?: string
  readonly VITE_OBJECT_URL?: string
  readonly VITE_WEB_URL?: string
  readonly VITE_DEV_WEB_URL?: string
  readonly VITE_OTHER_HOSTS?: string
  readonly VITE_ENVIRONMENT?: string
  readonly VITE_APP_PACKAGE?: string
  readonly VITE_NETEASE_CALL_KEY?: string
  readonly VITE_TENCENT_CALL_ID?: string
  readonly VITE_CALL_RELAY_PICTURE?: string
  readonly VITE_APP_STORE_PAGE?: string
  readonly VITE_SERVICE_PHONE?: string
  readonly VITE_SERVICE_WECHAT?: string
  readonly VITE_SERVICE_WECHAT_CODE?: string
  readonly VITE_SERVICE_QQ?: string
  readonly VITE_WEB_REGISTRATION?: string
  readonly VITE_POLICE_REGISTRATION?: string
  readonly VITE_RANKING_PICTURE?: string
  readonly VITE_WEB_CHAT?: string
  readonly VITE_WEB_CHAT_MINI?: string
  readonly VITE_ACCOUNT_ARTICLE?: string
  readonly VITE_CAPTCHA_SCRIPT?: string
  readonly VITE_CAPTCHA_SCENE?: string
  readonly VITE_CAPTCHA_PREFIX?: string
  readonly VITE_WECHAT_WEBSITE_ID?: string
  readonly VITE_DEV_WEB_SEGMENT?: string
  readonly VITE_CHANNEL?: string
  readonly VITE_WECHAT_APP_ID?: string
  readonly VITE_WECHAT_APP_LINK?: string
  readonly VITE_PUSH_KEY?: string
  readonly VITE_APP_ID?: string
  readonly VITE_SECRET_KEY?: string
}

interface Window {
  /** Only in pages that the local service serves. */
  standIn?: { socketPort: number }
}

/** Makes touches of a mouse's moves; has no types of its own. */
declare module '@vant/touch-emulator'
