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
}

export const keepAlive = createPort<KeepAlive>({ onKeep: unavailable })
