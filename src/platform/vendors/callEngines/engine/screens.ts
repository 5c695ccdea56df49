/*
 * Keeps one video element per person, made by whichever of `show` and `move` comes first, so a
 * track may arrive before its place or after it.
 */
import { play } from './play'

/** One picture for each person, which is moved to wherever it is wanted. */
export class Screens {
  private readonly screens = new Map<string, HTMLVideoElement>()

  show(person: string, track: MediaStreamTrack | null, isMirrored = false) {
    const screen = this.of(person)
    // With null the element goes blank but keeps its place for the next track.
    screen.srcObject = track && new MediaStream([track])
    screen.style.transform = isMirrored ? 'scaleX(-1)' : ''
    play(screen)
  }

  move(person: string, place: Element) {
    const screen = this.of(person)
    place.append(screen)
    // Moving it has stopped it.
    play(screen)
  }

  remove() {
    for (const screen of this.screens.values()) screen.remove()
  }

  private of(person: string) {
    const screen = this.screens.get(person) ?? document.createElement('video')
    this.screens.set(person, screen)
    // Muted inline video may usually start without a touch.
    screen.muted = screen.playsInline = true
    Object.assign(screen.style, { display: 'block', width: '100%', height: '100%', objectFit: 'cover' })
    return screen
  }
}
