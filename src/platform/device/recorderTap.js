/* Runs on the audio thread: hands the microphone's samples over as 16-bit numbers, 64 ms at a time. */
const PORTION = 1024

class RecorderTap extends AudioWorkletProcessor {
  portion = new Int16Array(PORTION)
  filled = 0

  process([[channel]]) {
    for (const sample of channel ?? []) {
      this.portion[this.filled++] = Math.max(-1, Math.min(1, sample)) * 32767
      if (this.filled < PORTION) continue
      this.port.postMessage(this.portion, [this.portion.buffer])
      this.portion = new Int16Array(PORTION)
      this.filled = 0
    }
    return true
  }
}

registerProcessor('recorder-tap', RecorderTap)
