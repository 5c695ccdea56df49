import { createPort, unavailable } from '@/platform/port'

/** Android ends an app that rests, unless a service with a notification of its own keeps it. */
export interface KeepAlive {
  /** Starts the service. `ok` tells whether it runs. */
  onKeep(notice: {
    channelId: string
    channelName: string
    title: string
    content: string
  }): Promise<{ ok: boolean } | undefined>
  /** While somebody is on the phone the microphone stays theirs, also behind another app. */
  holdMicrophone(isHeld: boolean): Promise<void>
  /** Whether the phone spares the app when it saves power. */
  isSpared(): Promise<{ isIgnoring: boolean } | undefined>
  /** Asks the person to let it be spared; `ok` 1 with "success" once that has been handed in. */
  askToSpare(): Promise<{ ok: number; msg: string } | undefined>
  openBatterySettings(): Promise<void>
  /** Where the phone lets an app start by itself and run in the background. */
  openStartSettings(): Promise<void>
}

export const keepAlive = createPort<KeepAlive>({
  onKeep: unavailable,
  holdMicrophone: unavailable,
  isSpared: unavailable,
  askToSpare: unavailable,
  openBatterySettings: unavailable,
  openStartSettings: unavailable,
})
