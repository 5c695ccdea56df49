/** What the service sends with a notification, see the routing in `common/push.ts`. */
export type PushExtras = Record<string, unknown>

export interface PushNotification {
  /** `notificationOpened` when the person tapped it. */
  notificationEventType: string
  extras?: PushExtras
}

/** A message of the phone system's own push. */
export interface SystemMessage {
  type: 'click' | 'receive'
  payload?: unknown
  content?: string
}

export interface PushListeners {
  connection(isConnected: boolean): void
  notification(event: PushNotification): void
  customMessage(message: { extras?: PushExtras }): void
  systemMessage(message: SystemMessage): void
}

export interface Push {
  /** Connects. Without the person's consent to the privacy terms nothing leaves the phone. */
  start(listeners: PushListeners, hasConsent: boolean): void
  /** Ties this phone to a person. */
  setAlias(alias: string): void
  /** Empty until connected. */
  getRegistrationID(): Promise<string>
  /** The id of the phone system's own push; empty when there is none. */
  getClientId(): string
  createLocalNotification(message: { title?: string; content: string; payload: unknown }): void
  /** Brings the running app to the front, where the phone allows it. */
  bringToFront(): void
}

/** A browser tab has no push. */
export const push: Push = {
  start() {},
  setAlias() {},
  getRegistrationID: async () => '',
  getClientId: () => '',
  createLocalNotification() {},
  bringToFront() {},
}
