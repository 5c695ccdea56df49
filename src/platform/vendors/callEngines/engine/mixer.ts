import type { Own } from './stay'

/** Makes one track of microphone and sounds, for vendors that carry only one. */
export class Mixer {
  private context?: AudioContext
  private output?: MediaStreamAudioDestinationNode
  private sources: AudioNode[] = []

  /** `isMixing`: from the start it is the same track that is sent, whatever it carries. */
  constructor(private isMixing = false) {}

  /**
   * An open microphone goes by itself, until there is something else to send. A muted one does not: vendors switch on
   * whatever they are given. What has been mixed once stays the same track.
   */
  mix({ microphone, sounds }: Own): MediaStreamTrack {
    if (sounds || !microphone?.enabled) this.isMixing = true
    if (microphone && !this.isMixing) return microphone

    this.context ??= new AudioContext()
    this.output ??= this.context.createMediaStreamDestination()
    for (const source of this.sources.splice(0)) source.disconnect()
    for (const track of [microphone, sounds]) {
      if (!track) continue
      const source = this.context.createMediaStreamSource(new MediaStream([track]))
      source.connect(this.output)
      this.sources.push(source)
    }
    // Some phones only begin when they are told to.
    this.context.resume().catch(() => {})
    return this.output.stream.getAudioTracks()[0]
  }

  close() {
    this.context?.close()
    this.context = this.output = undefined
  }
}
