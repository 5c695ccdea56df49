import { createPort, unavailable } from '@/platform/port'

export interface Screen {
  /** Lets the person take pictures of it, or keeps them from it. A browser has no say in that. */
  allowScreenshots(isAllowed: boolean): Promise<void>
  /** Keeps it from going dark until it is called with false. Resolves to false when the phone refuses. */
  keepOn(isOn: boolean): Promise<boolean>
}

let wakeLock: Promise<WakeLockSentinel | undefined> | undefined

export const screen = createPort<Screen>({
  allowScreenshots: unavailable,

  async keepOn(isOn) {
    const before = await wakeLock
    wakeLock = undefined
    await before?.release()
    if (!isOn) return true
    wakeLock = navigator.wakeLock?.request('screen').catch(() => undefined)
    return (await wakeLock) !== undefined
  },
})

export const { allowScreenshots, keepOn } = screen
