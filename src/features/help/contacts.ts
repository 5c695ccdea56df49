import { setBaseImage } from '@/common/tools/addresses'
import { appConfig } from '@/settings'

/** Customer service outside the app: in WeChat by a code, in QQ by an account. */
export const contacts = [
  { label: '微信客服1', code: setBaseImage('/static/images/customerwx1.jpg') },
  { label: '微信客服2', code: setBaseImage('/static/images/customerwx2.jpg') },
  { label: 'QQ客服1', account: appConfig.serviceQQ[0] },
  { label: 'QQ客服2', account: appConfig.serviceQQ[1] },
]
export type Contact = (typeof contacts)[number]
