/** A sound that plays at once, and goes on until the test moves it or tells what becomes of it. */
export class FakeAudio extends EventTarget {
  static newest: FakeAudio
  src = ''
  paused = true
  readyState = 4
  currentTime = 0
  duration = 183.4
  constructor() {
    super()
    FakeAudio.newest = this
  }
  async play() {
    this.paused = false
    this.dispatchEvent(new Event('playing'))
  }
  pause() {
    if (this.paused) return
    this.paused = true
    this.dispatchEvent(new Event('pause'))
  }
  removeAttribute() {
    this.src = ''
  }
  load() {}
  moveTo(seconds: number) {
    this.currentTime = seconds
    this.dispatchEvent(new Event('timeupdate'))
  }
}
