export interface Player {
  /** An address; setting it loads it afresh. */
  src: string
  loop: boolean
  /** From 0 to 1. */
  volume: number
  readonly paused: boolean
  /** Seconds. */
  position: number
  /** Seconds; 0 until it is known. */
  readonly duration: number
  /** False when the browser refuses, which happens before the first touch. */
  play(): Promise<boolean>
  pause(): void
  /** Pauses and returns to the beginning. */
  stop(): void
  destroy(): void
  /** Each of these returns what ends the subscription. */
  onStarted(fn: () => void): () => void
  onPaused(fn: () => void): () => void
  onEnded(fn: () => void): () => void
  onFailed(fn: () => void): () => void
  onPosition(fn: (seconds: number) => void): () => void
}

/** Players are independent: several may sound at once. */
export function createPlayer(): Player {
  const audio = new Audio()
  audio.preload = 'auto'

  const listen = (event: string, fn: () => void) => {
    audio.addEventListener(event, fn)
    return () => audio.removeEventListener(event, fn)
  }
  const stop = () => {
    audio.pause()
    if (audio.readyState > 0) audio.currentTime = 0
  }

  return {
    get src() {
      return audio.src
    },
    set src(address) {
      audio.src = address
    },
    get loop() {
      return audio.loop
    },
    set loop(isOn) {
      audio.loop = isOn
    },
    get volume() {
      return audio.volume
    },
    set volume(level) {
      audio.volume = Math.min(1, Math.max(0, level))
    },
    get paused() {
      return audio.paused
    },
    get position() {
      return audio.currentTime
    },
    set position(seconds) {
      audio.currentTime = seconds
    },
    get duration() {
      return Number.isFinite(audio.duration) ? audio.duration : 0
    },
    play: () =>
      audio.play().then(
        () => true,
        () => false,
      ),
    pause: () => audio.pause(),
    stop,
    destroy() {
      audio.pause()
      audio.removeAttribute('src')
      audio.load()
    },
    onStarted: (fn) => listen('playing', fn),
    onPaused: (fn) => listen('pause', fn),
    onEnded: (fn) => listen('ended', fn),
    onFailed: (fn) => listen('error', fn),
    onPosition: (fn) => listen('timeupdate', () => fn(audio.currentTime)),
  }
}
