import { $user } from '@/common/user'
import { currentCall } from '@/features/calls/records'
import type { CallListeners } from '@/platform/vendors/callEngines'
import { appConfig } from '@/settings'
import type { CallHands } from './line'

const settings = {
  stretchMode: 0,
  watermarks: [],
  background: { url: appConfig.callRelayPicture, w: 640, h: 480, x: 0, y: 0 },
  audioOnly: false,
  kbps: 1000,
  fps: 25,
  maxRate: 1000,
  minRate: 1000,
  holdLastFrame: false,
  width: 640,
  height: 480,
  renderMode: 'aspectFill',
}

/** Passes the sound of a call on to where the service wants it: only to the address that came with this very call. */
export function relayCall({ engine, log }: CallHands) {
  const { myUid, url: address = '' } = currentCall('qiniu')
  // The service knows it by the person, whatever they are called in the room.
  const id = `QN${$user.userinfo.id}`
  let isRunning = false

  return {
    /** The sound of both, from now on. */
    async carry(person: string) {
      if (!address) return
      if (!isRunning) {
        isRunning = true
        await engine()?.startRelay({ id, address, settings })
      }
      if (isRunning) await engine()?.changeRelay(id, [String(myUid), person])
    },
    follow: ((_, state) => {
      // The next person to join starts the relay again.
      if (state === 'failed') isRunning = false
      log(`转推任务${id}`, state)
    }) satisfies CallListeners['relay'],
    stop: () => isRunning && engine()?.stopRelay(id),
  }
}
