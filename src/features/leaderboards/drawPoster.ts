import { setImgPath } from '@/common/use/filters'
import { drawPicture } from '@/features/posters/canvas'
import type { Entry } from './board'

const WIDTH = 333
const HEIGHT = 434
const FONT = 'system-ui, sans-serif'

/** Where the first five stand: the first in the middle, two beside, two beneath. */
const heads = [
  { x: 165.6, y: 66, radius: 30.6, ring: '#FFEB9E', label: 'TOP 1' },
  { x: 66, y: 86, radius: 29, ring: '#DBE4F1', label: 'TOP 2' },
  { x: 267, y: 86, radius: 29, ring: '#FCCA98', label: 'TOP 3' },
  { x: 66, y: 200, radius: 18, ring: '#FFFFFF' },
  { x: 66, y: 252, radius: 18, ring: '#FFFFFF' },
]

/** A board as a data address. A head that does not come is left out; without its code it is no poster. */
export async function drawBoardPoster({ name, entries, code }: { name: string; entries: Entry[]; code?: string }) {
  if (!code) return
  return drawPicture(WIDTH, HEIGHT, async ({ context, load }) => {
    const five = entries.slice(0, heads.length)
    const [qrcode, ...faces] = await Promise.all([load(code), ...five.map(({ headimg }) => load(setImgPath(headimg)))])
    if (!qrcode) throw new Error('The code of the poster did not come')

    // Up to three listeners are drawn lower, in the middle of the room for five.
    const [room, sheet] = five.length > 3 ? [0, 162] : [64, 290]
    drawGround(context, sheet)

    for (const [place, { x, y: top, radius, ring, label }] of heads.entries()) {
      const y = top + room
      const entry = five.at(place)
      if (label) write(context, label, x, y + radius + 16, { size: 11, color: ring, weight: 700, align: 'center' })
      if (!entry) continue
      drawFace(context, { x, y, radius, ring }, faces[place])

      const nickname = shorten(entry.nickname)
      if (label) write(context, nickname, x, y + radius + 31, { size: 11, color: '#FFFFFF', align: 'center' })
      else {
        write(context, String(place + 1), 28, y + 5, { color: '#656B72', weight: 700 })
        write(context, nickname, 96, y + 5)
      }
    }

    write(context, name, 28, 352, { size: 20, weight: 700 })
    write(context, '扫一扫，看看谁在认真听', 28, 376, { size: 11, color: '#656B72' })
    context.drawImage(qrcode, WIDTH - 128, HEIGHT - 130, 104, 104)
  })
}

/** The sky, and from `top` on the white sheet for what is written. */
function drawGround(context: CanvasRenderingContext2D, top: number) {
  const sky = context.createLinearGradient(0, 0, WIDTH * 0.4, HEIGHT)
  sky.addColorStop(0, '#1D4666')
  sky.addColorStop(0.6, '#2F7FB4')
  sky.addColorStop(1, '#BFE2F5')
  context.fillStyle = sky
  context.fillRect(0, 0, WIDTH, HEIGHT)
  context.fillStyle = '#FFFFFF'
  context.beginPath()
  context.roundRect(14, top, WIDTH - 28, HEIGHT - 14 - top, 16)
  context.fill()
}

interface Ring {
  x: number
  y: number
  radius: number
  ring: string
}

function drawFace(context: CanvasRenderingContext2D, { x, y, radius, ring }: Ring, face?: CanvasImageSource) {
  context.save()
  context.beginPath()
  context.arc(x, y, radius, 0, 2 * Math.PI)
  context.fillStyle = '#EDF2F6'
  context.fill()
  context.lineWidth = 4
  context.strokeStyle = ring
  context.stroke()
  context.clip()
  if (face) context.drawImage(face, x - radius, y - radius, 2 * radius, 2 * radius)
  context.restore()
}

function write(
  context: CanvasRenderingContext2D,
  text: string,
  x: number,
  y: number,
  { size = 13, color = '#333333', weight = 400, align = 'left' as CanvasTextAlign } = {},
) {
  context.font = `${weight} ${size}px ${FONT}`
  context.fillStyle = color
  context.textAlign = align
  context.fillText(text, x, y)
}

function shorten(name: string) {
  const letters = [...name]
  return letters.length > 8 ? `${letters.slice(0, 7).join('')}…` : letters.join('')
}
