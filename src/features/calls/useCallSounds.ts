import { $user } from '@/common/user'
import { appConfig } from '@/settings'
import type { CallLine } from './lines/line'
import type { useCallEngine } from './useCallEngine'

const addressOf = (name: string) => `${appConfig.imgQnUrl}/static/2025/07/15/${name}.mp3`

/** What both hear besides each other. */
export function useCallSounds(line: CallLine, driver: ReturnType<typeof useCallEngine>) {
  return {
    /** For whoever is called. On iOS only the engine can sound beside itself. */
    async ring() {
      if (!$user.is_ios || line.vendor === 'qiniu') return $user.onPlay()
      const engine = await driver.start()
      await engine?.playSound(addressOf('jietinglingsheng'))
    },

    /** For whoever calls, until the other one comes. */
    ringBack() {
      if (line.ringsBackOnIos || !$user.is_ios) $user.onRoomPlay(1)
    },

    stop() {
      $user.stopPlay()
      $user.stopRoomPlay()
      driver.current()?.stopSounds()
    },

    /** Both hear it. */
    warn: () => driver.current()?.playSound(addressOf('lastMinVoice')),
  }
}
