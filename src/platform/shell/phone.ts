import { type PluginListenerHandle, registerPlugin } from '@capacitor/core'

/** Our own half of the projects for phones. */
interface Phone {
  /** A notification was tapped. One that has started the app is told to whoever listens first. */
  addListener(event: 'tap', listener: (tap: { extras?: unknown }) => void): Promise<PluginListenerHandle>
  /** Android only. */
  hasApp(app: { id: string }): Promise<{ isThere: boolean }>
}

export const phone = registerPlugin<Phone>('Phone')
