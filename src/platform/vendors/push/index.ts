import { createPort, unavailable } from '@/platform/port'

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
  start(listeners: PushListeners, hasConsent: boolean): Promise<void>
  /** Ties this phone to a person. */
  setAlias(alias: string): Promise<void>
  /** Nothing until connected. */
  getRegistrationID(): Promise<string | undefined>
  /** The id of the phone system's own push. */
  getClientId(): Promise<string | undefined>
  createLocalNotification(message: { title?: string; content: string; payload: unknown }): Promise<void>
  /** Brings the running app to the front, if the phone lets it draw over others. */
  bringToFront(): Promise<void>
}

export const push = createPort<Push>({
  start: unavailable,
  setAlias: unavailable,
  getRegistrationID: unavailable,
  getClientId: unavailable,
  createLocalNotification: unavailable,
  bringToFront: unavailable,
})
