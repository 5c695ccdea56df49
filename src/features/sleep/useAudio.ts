import { computed, ref, watch } from 'vue'
import { formatDuration } from '@/common/tools/times'
import { usePageScope } from '@/common/use/usePageScope'
import { createPlayer } from '@/platform/device/audio'
import type { Sound } from './useTrack'

/** Plays a sound until the page closes. */
export function useAudio(sound: Sound, tellEnd: () => void) {
  const { own } = usePageScope()
  const player = createPlayer()
  own(player.destroy)

  /** Playing, or about to. */
  const isPlaying = ref(false)
  /** Whole seconds. */
  const second = ref(0)
  const lastSecond = ref(0)
  const elapsed = computed(() => formatDuration(second.value))
  const duration = computed(() => formatDuration(lastSecond.value))
  let isDragged = false
  let loaded = ''

  watch(() => ({ ...sound }), start, { immediate: true })

  function start() {
    second.value = 0
    if (sound.src && sound.src === loaded) player.position = 0
    else player.src = sound.src
    loaded = sound.src
    if (sound.src) play()
  }

  async function play() {
    isPlaying.value = true
    isPlaying.value = await player.play()
  }

  function pause() {
    isPlaying.value = false
    player.pause()
  }

  own(player.onEnded(tellEnd))
  own(
    player.onPosition((seconds) => {
      if (isDragged) return
      second.value = Math.floor(seconds)
      lastSecond.value = Math.floor(player.duration)
    }),
  )
  own(
    player.onFailed(() => {
      loaded = ''
      isPlaying.value = false
    }),
  )

  return {
    isPlaying,
    second,
    lastSecond,
    elapsed,
    duration,

    toggle() {
      if (isPlaying.value) pause()
      else if (loaded) play()
      else start()
    },

    /** The display waits while the slider follows a finger. */
    drag() {
      isDragged = true
    },

    /** The finger has left the slider. If it has moved it, a `change` follows and seeks. */
    drop() {
      isDragged = false
    },

    /** Goes on from there, also when it was paused. */
    seek(target: number) {
      isDragged = false
      second.value = target
      player.position = target
      play()
    },
  }
}
