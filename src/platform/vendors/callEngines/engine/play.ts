/** Begins at once; where a phone refuses that, with the next touch. */
export async function play(media: HTMLMediaElement) {
  try {
    await media.play()
  } catch (error) {
    if ((error as Error).name !== 'NotAllowedError') return
    addEventListener('click', () => media.srcObject && play(media), { once: true, capture: true })
  }
}
