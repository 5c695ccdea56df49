import { $user } from '@/common/user'
import type { CallLine } from '@/features/calls/lines/line'
import { appConfig } from '@/settings'
import type { useCallEngine } from './useCallEngine'

const addressOf = (name: string) => `${appConfig.imgQnUrl}/static/2025/07/15/${name}.mp3`

/** What both hear besides each other. */
export function useCallSounds(line: CallLine, driver: ReturnType<typeof useCallEngine>) {
  let isRinging = false

  return {
    /** For whoever is called. On iOS only the engine can sound beside itself: without one there is no call either. */
    async ring() {
      if (!$user.is_ios || line.vendor === 'qiniu') return $user.onPlay()
      isRinging = true
      const engine = await driver.start()
      // Whoever has answered meanwhile would hear it in the call.
      if (isRinging) engine?.playSound(addressOf('jietinglingsheng')).catch(() => {})
    },

    /** For whoever calls, until the other one comes. */
    ringBack() {
      if (line.ringsBackOnIos || !$user.is_ios) $user.onRoomPlay(1)
    },

    stop() {
      isRinging = false
      $user.stopPlay()
      $user.stopRoomPlay()
      driver.current()?.stopSounds()
    },

    /** Both hear it. */
    warn: () => driver.current()?.playSound(addressOf('lastMinVoice')),
  }
}
