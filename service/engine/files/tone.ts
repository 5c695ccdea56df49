const RATE = 16_000
const SECONDS = 3

/** A soft tone of three seconds as a WAV file. */
export const tone = wav(Int16Array.from({ length: RATE * SECONDS }, (_, index) => sample(index / RATE)))

/** Two quiet notes, a fifth apart, that swell and fade. */
function sample(seconds: number): number {
  const swell = Math.sin((Math.PI * seconds) / SECONDS) ** 2
  const note = (hertz: number) => Math.sin(2 * Math.PI * hertz * seconds)
  return 4000 * swell * (note(261.6) + 0.5 * note(392))
}

function wav(samples: Int16Array): Buffer {
  const head = Buffer.alloc(44)
  head.write('RIFF')
  head.writeUInt32LE(36 + samples.byteLength, 4)
  head.write('WAVEfmt ', 8)
  head.writeUInt32LE(16, 16)
  head.writeUInt16LE(1, 20)
  head.writeUInt16LE(1, 22)
  head.writeUInt32LE(RATE, 24)
  head.writeUInt32LE(RATE * 2, 28)
  head.writeUInt16LE(2, 32)
  head.writeUInt16LE(16, 34)
  head.write('data', 36)
  head.writeUInt32LE(samples.byteLength, 40)
  return Buffer.concat([head, Buffer.from(samples.buffer)])
}
