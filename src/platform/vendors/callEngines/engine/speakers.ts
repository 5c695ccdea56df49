/*
 * Gives each person an audio element of their own and reuses it when their track changes. The
 * volume is remembered too, so that somebody who comes after `adjust` is heard at the new level.
 */
import { play } from './play'

/** Plays what others say. */
export class Speakers {
  private readonly speakers = new Map<string, HTMLAudioElement>()

  constructor(private volume: number) {}

  play(person: string, track: MediaStreamTrack) {
    const speaker = this.speakers.get(person) ?? new Audio()
    this.speakers.set(person, speaker)
    speaker.srcObject = new MediaStream([track])
    speaker.volume = this.volume
    play(speaker)
  }

  adjust(volume: number) {
    this.volume = volume
    for (const speaker of this.speakers.values()) speaker.volume = volume
  }

  silence(person: string) {
    const speaker = this.speakers.get(person)
    // `play` may still be waiting for a touch; without a source that touch starts nothing.
    if (speaker) speaker.srcObject = null
    this.speakers.delete(person)
  }

  close() {
    for (const person of [...this.speakers.keys()]) this.silence(person)
  }
}
