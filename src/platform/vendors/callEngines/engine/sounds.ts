import type { CallListeners } from '..'

/** Plays sounds here, and into a track that can be sent. */
export class Sounds {
  private readonly context = new AudioContext()
  private readonly output = this.context.createMediaStreamDestination()
  private readonly playing = new Set<AudioBufferSourceNode>()
  /** A sound that is stopped before it has loaded does not begin. */
  private stops = 0

  constructor(private readonly tell: CallListeners['sound']) {}

  /** What is heard of them, while something is. */
  get track(): MediaStreamTrack | null {
    return this.playing.size > 0 ? this.output.stream.getAudioTracks()[0] : null
  }

  async play(address: string) {
    const { stops } = this
    try {
      const reply = await fetch(address)
      const buffer = await this.context.decodeAudioData(await reply.arrayBuffer())
      // Before the first touch a browser lets nothing sound.
      await this.context.resume()
      if (stops === this.stops) this.start(buffer)
    } catch {
      if (stops === this.stops) this.tell('failed')
    }
  }

  stop() {
    this.stops++
    for (const sound of this.playing) sound.stop()
  }

  close() {
    this.stop()
    this.context.close()
  }

  private start(buffer: AudioBuffer) {
    const sound = new AudioBufferSourceNode(this.context, { buffer })
    sound.connect(this.context.destination)
    sound.connect(this.output)
    sound.onended = () => {
      this.playing.delete(sound)
      this.tell('ended')
    }
    sound.start()
    this.playing.add(sound)
    this.tell('started')
  }
}
