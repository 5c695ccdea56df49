import { screenshots } from './screenshots'

let wakeLock: Promise<WakeLockSentinel | undefined> | undefined

/** Lets the person take pictures of the screen, or keeps them from it. */
export const allowScreenshots = screenshots.allow

/** Keeps the screen from going dark until it is called with false. Resolves to false when the phone refuses. */
export async function keepOn(isOn: boolean): Promise<boolean> {
  const before = await wakeLock
  wakeLock = undefined
  await before?.release()
  if (!isOn) return true
  wakeLock = navigator.wakeLock?.request('screen').catch(() => undefined)
  return (await wakeLock) !== undefined
}
