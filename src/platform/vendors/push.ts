import { lazily } from './lazily'

/** What the service sends along with a notification. */
export type PushExtras = Record<string, unknown>

export interface PushNotification {
  /** `notificationOpened` when the person tapped it. */
  notificationEventType: string
  extras?: PushExtras
}

/** A message of the phone system's own push. */
export interface SystemMessage {
  /** Tapped, or received while the app runs. */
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

/** The notification service and the phone's own notifications. */
export interface Push {
  /** Connects. Without the person's consent to the privacy terms nothing leaves the phone. */
  start(listeners: PushListeners, hasConsent: boolean): void
  /** Ties this phone to a person. */
  setAlias(alias: string): void
  /** Empty until connected. */
  getRegistrationID(): Promise<string>
  /** The id of the phone system's own push; empty when there is none. */
  getClientId(): Promise<string>
  createLocalNotification(message: { title?: string; content: string; payload: unknown }): void
  /** Brings the running app to the front, if the phone lets it draw over others. */
  bringToFront(): void
}

/** A browser has no push. */
const none: Push = {
  start() {},
  setAlias() {},
  getRegistrationID: async () => '',
  getClientId: async () => '',
  createLocalNotification() {},
  bringToFront() {},
}

export const push: Push =
  import.meta.env.MODE === 'standin' ? lazily(() => import('@/platform/doubles/push').then(({ push }) => push)) : none
