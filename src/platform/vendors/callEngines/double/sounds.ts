/** Plays sounds here, and into a track that can be sent. */
export class Sounds {
  private readonly context = new AudioContext()
  private readonly output = this.context.createMediaStreamDestination()
  private readonly playing = new Set<AudioBufferSourceNode>()

  get track(): MediaStreamTrack {
    return this.output.stream.getAudioTracks()[0]
  }

  /** Resolves once it sounds; rejects when it cannot be had. */
  async play(address: string, onEnd: () => void) {
    const reply = await fetch(address)
    const sound = this.context.createBufferSource()
    sound.buffer = await this.context.decodeAudioData(await reply.arrayBuffer())
    sound.onended = () => {
      this.playing.delete(sound)
      onEnd()
    }
    sound.connect(this.context.destination)
    sound.connect(this.output)
    await this.context.resume()
    sound.start()
    this.playing.add(sound)
  }

  stop() {
    for (const sound of this.playing) sound.stop()
  }

  close() {
    this.context.close()
  }
}
