import { createPort, unavailable } from '@/platform/port'

interface QqAuthorisation {
  access_token: string
  openid: string
}

interface AppleAuthorisation {
  authorizationCode: string
  identityToken: string
  openId: string
}

/** Log-ins of others. Each resolves to nothing when the person cancels, too. */
export interface Login {
  /** Whether the provider's app is on this phone. */
  isAvailable(provider: 'wechat' | 'qq'): Promise<boolean>
  /** The authorisation code. */
  wechat(): Promise<string | undefined>
  qq(): Promise<QqAuthorisation | undefined>
  apple(): Promise<AppleAuthorisation | undefined>
}

/** A browser does not tell what else is on the phone; there people log in on the provider's page. */
export const login = createPort<Login>({
  isAvailable: async () => false,
  wechat: unavailable,
  qq: unavailable,
  apple: unavailable,
})
