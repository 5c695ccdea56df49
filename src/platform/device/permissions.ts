export type Permission = 'microphone' | 'camera' | 'photos' | 'phone' | 'notifications'

/** `blocked`: refused for good, only the phone's settings can change it. */
export type PermissionAnswer = 'granted' | 'refused' | 'blocked'

/** Asks the system, which asks the person when they have not decided yet. */
export async function ask(name: Permission): Promise<PermissionAnswer> {
  if (import.meta.env.MODE === 'standin') {
    const { isPhone, permissions } = await import('@/platform/doubles/permissions')
    if (isPhone()) return permissions.ask(name)
  }
  if (name === 'microphone') return askForMedia({ audio: true })
  if (name === 'camera') return askForMedia({ video: true })
  if (name === 'notifications') return askForNotifications()
  // A browser lets the person choose pictures and dial without a right.
  return 'granted'
}

/** The app's page in the phone's settings. A browser opens none. */
export async function openSettings(): Promise<void> {
  if (import.meta.env.MODE === 'standin')
    await (await import('@/platform/doubles/permissions')).permissions.openSettings()
}

/** A browser's "no" stands until the person changes it in its settings. */
async function askForMedia(kind: MediaStreamConstraints): Promise<PermissionAnswer> {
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
