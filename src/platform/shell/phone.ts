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
  /** The push service could not tie this phone to a person. Only Android tells. */
  addListener(event: 'aliasFailed', listener: () => void): Promise<PluginListenerHandle>
  /** Whether an app is there: Android knows it by its name, an iPhone by the address that it opens. */
  hasApp(app: { id: string }): Promise<{ isThere: boolean }>
  /** Until it is told otherwise the screen stays bright. */
  keepOn(screen: { isOn: boolean }): Promise<void>

  // iPhones only.
  /** What Apple has sold here and nobody has finished. */
  unfinishedPurchases(): Promise<{ sold: { transaction: string; product: string }[] }>

  // Android only.
  /** Changes the one that has this number. */
  showNotice(notice: Notice & { id: number; percent?: number }): Promise<void>
  hideNotice(notice: { id: number }): Promise<void>
  /** Keeps the app running behind others, under this notification. Once more changes its text and kind. */
  stayAwake(notice: Notice & { id: number; kind: number }): Promise<void>
  rest(): Promise<void>
  /** Whether the app may stand above others. Only then it can come to the front by itself. */
  mayStandAbove(): Promise<{ isAllowed: boolean }>
  askToStandAbove(): Promise<{ isAllowed: boolean }>
  comeToFront(): Promise<void>
}

export const phone = registerPlugin<Phone>('Phone')

/** An app that has not opened by then does not: the phone may have asked first, and the person refused. */
const LONGEST_START_MS = 15_000

/** Resolves when the person is back from another app, or has never got there. */
export const nextReturn = () =>
  new Promise<void>((resolve) => {
    const timer = setTimeout(end, LONGEST_START_MS)
    document.addEventListener('visibilitychange', follow)

    function follow() {
      clearTimeout(timer)
      if (document.visibilityState === 'visible') end()
    }
    function end() {
      document.removeEventListener('visibilitychange', follow)
      resolve()
    }
  })
