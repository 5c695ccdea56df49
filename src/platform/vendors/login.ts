export interface QqAuthorisation {
  access_token: string
  openid: string
}

export interface AppleAuthorisation {
  authorizationCode: string
  identityToken: string
  openId: string
}

export interface OneTapScreen {
  /** The person confirmed the number of this phone. They can try again until the screen is closed. */
  onConfirm(authorisation: QqAuthorisation): Promise<void>
  /** The person left the screen, or the carrier's service failed. */
  onLeave(): void
  /** Shows "其他方式" beside the authorisation. */
  hasOtherWays: boolean
  terms: { title: string; url: string }[]
}

/** Log-ins of others. Each resolves to nothing when the person cancels, or when this phone has no such log-in. */
export interface LoginProviders {
  /** The authorisation code. */
  wechat(): Promise<string | undefined>
  qq(): Promise<QqAuthorisation | undefined>
  apple(): Promise<AppleAuthorisation | undefined>
  /** The carrier's service, which knows the phone's own number. */
  oneTap: {
    isAvailable(): Promise<boolean>
    open(screen: OneTapScreen): void
    close(): void
  }
}

export const login: LoginProviders = {
  wechat: async () => undefined,
  qq: async () => undefined,
  apple: async () => undefined,
  oneTap: { isAvailable: async () => false, open() {}, close() {} },
}
