import { type PluginListenerHandle, registerPlugin } from '@capacitor/core'

/** What stands among the phone's notifications, on a channel that the person can switch off. */
export interface Notice {
  channelId: string
  channelName: string
  title: string
  content: string
}

/** Our own half of the projects for phones. */
interface Phone {
  /** A notification was tapped. One that has started the app is told to whoever listens first. */
  addListener(event: 'tap', listener: (tap: { extras?: unknown }) => void): Promise<PluginListenerHandle>
  /** Until it is told otherwise the screen stays bright. */
  keepOn(screen: { isOn: boolean }): Promise<void>

  // Android only.
  hasApp(app: { id: string }): Promise<{ isThere: boolean }>
  /** Changes the one that has this number. */
  showNotice(notice: Notice & { id: number; percent?: number }): Promise<void>
  hideNotice(notice: { id: number }): Promise<void>
}

export const phone = registerPlugin<Phone>('Phone')

/** Resolves when the person is back from another app. */
export const nextReturn = () =>
  new Promise<void>((resolve) => {
    document.addEventListener('visibilitychange', function follow() {
      if (document.visibilityState !== 'visible') return
      document.removeEventListener('visibilitychange', follow)
      resolve()
    })
  })
