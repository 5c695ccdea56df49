/** For a phone call, or in the background, a phone lends a device to somebody else and gives it back by itself. */
const PATIENCE_MS = 3000

/** Runs when a device has been taken away for good, so that it must be opened anew. Not after one's own stop. */
export function whenTaken(track: MediaStreamTrack, act: () => void) {
  track.onended = act
  track.onmute = () => {
    const timer = setInterval(() => {
      const isMissing = track.muted && track.readyState === 'live'
      if (isMissing && document.hidden) return
      clearInterval(timer)
      if (isMissing) act()
    }, PATIENCE_MS)
  }
}
