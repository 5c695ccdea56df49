/** Measures and draws on a picture that is going to be a poster. Lengths are pixels of the poster's own size. */
export interface Paper {
  context: CanvasRenderingContext2D
  /** The picture at an address; nothing when it does not come. */
  load(address: string): Promise<HTMLImageElement | undefined>
}

/** Sharp enough for a phone's screen. */
const DENSITY = 2
/** A tenth of what it would weigh without loss: it has to reach the service over a weak network. */
const QUALITY = 0.9
const SLOWEST_PICTURE_MS = 8000

/** A drawn picture as a data address. Rejects when `draw` does. */
export async function drawPicture(width: number, height: number, draw: (paper: Paper) => Promise<void>) {
  const canvas = document.createElement('canvas')
  canvas.width = width * DENSITY
  canvas.height = height * DENSITY
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Nothing can be drawn here')
  context.scale(DENSITY, DENSITY)
  // Without a ground the picture would be black where nothing is drawn.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  await draw({ context, load: loadPicture })
  return canvas.toDataURL('image/jpeg', QUALITY)
}

/** Nothing when it does not come. */
export async function loadPicture(address: string) {
  if (!address) return
  const picture = new Image()
  // Without this the browser would not let the finished poster be read.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  const isLate = new Promise<false>((resolve) => setTimeout(resolve, SLOWEST_PICTURE_MS, false))
  const isThere = await Promise.race([picture.decode().then(() => true), isLate]).catch(() => false)
  return isThere ? picture : undefined
}

/** What is drawn from now on stays within these round corners. */
export function clipRound(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
) {
  context.beginPath()
  context.roundRect(x, y, width, height, radius)
  context.clip()
}
