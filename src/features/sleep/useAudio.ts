import { computed, ref, watch } from 'vue'
import { formatDuration } from '@/common/tools/times'
import { usePageScope } from '@/common/use/usePageScope'
import { createPlayer } from '@/platform/device/audio'
import type { PlayerNode } from './useTrack'

/** Plays a node's sound until the page closes. */
export function useAudio(node: PlayerNode, tellEnd: () => void) {
  const { own } = usePageScope()
  const player = createPlayer()
  own(player.destroy)

  /** Playing, or about to. */
  const state = ref(false)
  /** Whole seconds. */
  const sliderProgressValue = ref(0)
  const sliderMax = ref(0)
  const currentTimeStr = computed(() => formatDuration(sliderProgressValue.value))
  const sliderValue = computed(() => formatDuration(sliderMax.value))
  let isChanging = false
  let loaded = ''

  watch(() => ({ ...node }), start, { immediate: true })

  function start() {
    sliderProgressValue.value = 0
    if (node.src && node.src === loaded) player.position = 0
    else player.src = node.src
    loaded = node.src
    if (node.src) play()
  }

  async function play() {
    state.value = true
    state.value = await player.play()
  }

  function pause() {
    state.value = false
    player.pause()
  }

  own(player.onEnded(tellEnd))
  own(
    player.onPosition((seconds) => {
      if (isChanging) return
      sliderProgressValue.value = Math.floor(seconds)
      sliderMax.value = Math.floor(player.duration)
    }),
  )
  own(
    player.onFailed(() => {
      loaded = ''
      state.value = false
    }),
  )

  return {
    state,
    sliderProgressValue,
    sliderMax,
    currentTimeStr,
    sliderValue,

    toggle() {
      if (state.value) pause()
      else if (loaded) play()
      else start()
    },

    /** The display waits while the slider follows a finger. */
    drag() {
      isChanging = true
    },

    /** The finger is gone. Only a slider that it has left elsewhere seeks. */
    drop() {
      isChanging = false
    },

    /** Goes on from there, also when it was paused. */
    seek(second: number) {
      isChanging = false
      sliderProgressValue.value = second
      player.position = second
      play()
    },
  }
}
