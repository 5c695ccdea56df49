import { onScopeDispose, ref, shallowRef } from 'vue'
import { createPlayer, type Player } from '@/platform/device/audio'
import { onHide, onUnload } from '@/platform/pages/page'

let player: Player | undefined
/** Whose voice the player holds, and from where. */
const owner = shallowRef<symbol>()
let source = ''
const isSounding = ref(false)

/** One recorded voice sounds at a time in the whole app; it falls silent with the page or component that started it. */
export function useVoice() {
  const own = Symbol('voice')

  function stop() {
    if (owner.value !== own) return
    player?.stop()
    owner.value = undefined
  }
  onHide(stop)
  onUnload(stop)
  onScopeDispose(stop)

  return {
    isPlaying: () => owner.value === own && isSounding.value,
    stop,

    /** Plays, pauses, and goes on where it was paused. */
    toggle(address: string) {
      player ??= openPlayer()
      const isOther = owner.value !== own || source !== address
      if (!isOther && !player.paused) return player.pause()
      if (isOther) {
        player.stop()
        player.src = source = address
        owner.value = own
      }
      // The sound may still be loading: the button answers the tap at once.
      isSounding.value = true
      player.play().then(settle)
    },
  }
}

/** Events of the player come late: another voice may have begun meanwhile. */
function settle() {
  isSounding.value = player?.paused === false
}

function openPlayer() {
  const opened = createPlayer()
  opened.onStarted(settle)
  opened.onPaused(settle)
  opened.onEnded(() => (isSounding.value = false))
  opened.onFailed(() => {
    isSounding.value = false
    owner.value = undefined
  })
  return opened
}
