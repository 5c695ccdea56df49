import { showToast } from '@/platform/messages'
import { createPort } from '@/platform/port'

/** `windows`: to be drawn above other apps. `battery`: to be spared when the phone saves power. */
export type Permission = 'microphone' | 'camera' | 'photos' | 'phone' | 'notifications' | 'windows' | 'battery'

/** `blocked`: refused for good, only the phone's settings can change it. */
export type PermissionAnswer = 'granted' | 'refused' | 'blocked'

export interface Permissions {
  /** Asks the system, which asks the person when they have not decided yet. */
  ask(name: Permission): Promise<PermissionAnswer>
  /** Whether notifications may be shown. Asks nobody. */
  canNotify(): Promise<boolean>
  /** Opens the app's page in the phone's settings. Resolves when the person is back. */
  openSettings(): Promise<void>
}

export const permissions = createPort<Permissions>({
  async ask(name) {
    if (name === 'microphone') return askForMedia({ audio: true })
    if (name === 'camera') return askForMedia({ video: true })
    if (name === 'notifications') return askForNotifications()
    // A browser lets the person choose pictures and dial without a right.
    return 'granted'
  },
  canNotify: async () => 'Notification' in window && Notification.permission === 'granted',
  /** No page can open those of its browser. */
  openSettings: async () => showToast('请在浏览器的网站设置中允许，然后重试', { duration: 3000 }),
})

/** A browser's "no" stands until the person changes it in its settings. */
export async function askForMedia(kind: MediaStreamConstraints): Promise<PermissionAnswer> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia(kind)
    for (const track of stream.getTracks()) track.stop()
    return 'granted'
  } catch {
    return 'blocked'
  }
}

async function askForNotifications(): Promise<PermissionAnswer> {
  if (!('Notification' in window)) return 'blocked'
  const answer = await Notification.requestPermission()
  return answer === 'granted' ? 'granted' : answer === 'denied' ? 'blocked' : 'refused'
}
