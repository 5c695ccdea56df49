import { createPort, unavailable } from '@/platform/port'

export interface Authorisation {
  access_token: string
  openid: string
}

export interface OneTapScreen {
  /** The person confirmed the number of this phone. Until the screen is closed they can do so again. */
  onConfirm(authorisation: Authorisation): Promise<void>
  /** Shows "其他方式", which leaves the screen. */
  hasOtherWays: boolean
  terms: { title: string; url: string }[]
}

/** The carrier's log-in, which knows the phone's own number. Its result is turned into a session by a cloud function. */
export interface OneTap {
  isAvailable(): Promise<boolean>
  /** Resolves once the screen has gone: to true when the app closed it, else the person left or the carrier failed. */
  open(screen: OneTapScreen): Promise<boolean | undefined>
  close(): Promise<void>
  /** Nothing when the cloud function cannot be reached. */
  callCloud<Result>(name: 'login3', fields: object): Promise<Result | undefined>
}

export const oneTap = createPort<OneTap>({
  isAvailable: async () => false,
  open: unavailable,
  close: unavailable,
  callCloud: unavailable,
})
