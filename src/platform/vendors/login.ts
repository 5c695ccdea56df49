import { lazily } from './lazily'

export interface Authorisation {
  access_token: string
  openid: string
}

interface AppleAuthorisation {
  authorizationCode: string
  identityToken: string
  openId: string
}

/** Log-ins of others. Each resolves to nothing when the person cancels, or when this phone has no such log-in. */
export interface Login {
  /** The authorisation code. */
  wechat(): Promise<string | undefined>
  qq(): Promise<Authorisation | undefined>
  apple(): Promise<AppleAuthorisation | undefined>
}

export interface OneTapScreen {
  /** The person confirmed the number of this phone. Until the screen is closed they can do so again. */
  onConfirm(authorisation: Authorisation): Promise<void>
  /** The person left the screen, or the carrier's service failed. */
  onLeave(): void
  /** Shows "其他方式", which leaves the screen. */
  hasOtherWays: boolean
  terms: { title: string; url: string }[]
}

/** The carrier's log-in, which knows the phone's own number. Its result is turned into a session by a cloud function. */
export interface OneTap {
  isAvailable(): Promise<boolean>
  open(screen: OneTapScreen): void
  close(): void
  /** Rejects when the cloud function cannot be reached. */
  callCloud<Result>(name: 'login3', fields: object): Promise<Result>
}

const noLogin: Login = { wechat: async () => undefined, qq: async () => undefined, apple: async () => undefined }

const noOneTap: OneTap = {
  isAvailable: async () => false,
  open: ({ onLeave }) => onLeave(),
  close() {},
  callCloud: () => Promise.reject(new Error('一键登录暂不可用')),
}

const isLocal = import.meta.env.MODE === 'standin'
export const login: Login = isLocal
  ? lazily(() => import('@/platform/doubles/login').then(({ login }) => login))
  : noLogin
export const oneTap: OneTap = isLocal
  ? lazily(() => import('@/platform/doubles/oneTap').then(({ oneTap }) => oneTap))
  : noOneTap
