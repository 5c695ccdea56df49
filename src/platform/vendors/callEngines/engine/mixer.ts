/** Makes one track of several, for vendors that carry only one. */
export class Mixer {
  private context?: AudioContext

  /** Nothing but a single track stays as it is. */
  mix(tracks: (MediaStreamTrack | null)[]): MediaStreamTrack | null {
    this.close()
    const present = tracks.filter((track) => track !== null)
    if (present.length < 2) return present[0] ?? null
    const context = new AudioContext()
    this.context = context
    const output = context.createMediaStreamDestination()
    for (const track of present) context.createMediaStreamSource(new MediaStream([track])).connect(output)
    return output.stream.getAudioTracks()[0]
  }

  close() {
    this.context?.close()
    this.context = undefined
  }
}
