export type Permission = 'microphone' | 'camera' | 'photos' | 'phone' | 'notifications'
/** `blocked`: refused for good, only the phone's settings can change it. */
export type PermissionAnswer = 'granted' | 'refused' | 'blocked'

/** Asks the system, which asks the person when they have not decided yet. */
export async function ask(_name: Permission): Promise<PermissionAnswer> {
  return 'granted'
}

/** The app's page in the phone's settings. */
export async function openSettings(): Promise<void> {}
