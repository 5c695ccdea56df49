import { ref } from 'vue'
import { usePageScope } from './usePageScope'

/** Counts whole seconds down to 0, also while the phone sleeps. A clock that is set back adds none. */
export function useCountdown(onEnd?: () => void) {
  const { interval } = usePageScope()
  const secondsLeft = ref(0)
  let stop = () => {}

  function start(seconds: number) {
    stop()
    let last = Date.now()
    let leftMs = seconds * 1000
    secondsLeft.value = seconds
    stop = interval(() => {
      const now = Date.now()
      leftMs -= now < last ? 1000 : now - last
      last = now
      secondsLeft.value = Math.max(0, Math.round(leftMs / 1000))
      if (secondsLeft.value) return
      stop()
      onEnd?.()
    }, 1000)
  }

  return { secondsLeft, start, stop: () => stop() }
}
