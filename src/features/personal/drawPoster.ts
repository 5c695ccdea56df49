import { setBaseImage } from '@/common/tools/addresses'
import { setImgPath } from '@/common/use/filters'
import { drawPicture, loadPicture } from '@/features/posters/canvas'
import { toPlainText } from '@/platform/view/richText'
import { layOut } from './posterText'
import type { Figures, Listener } from './record'

interface Poster {
  person: Listener
  figures?: Figures
  /** The picture beneath all else. It has a hole through which the listener's portrait shows. */
  ground: string
  /** Leads to the listener's page. The picture itself as base64, with or without what makes an address of it. */
  code: string
}

const WIDTH = 375
/** The middles of the three columns. */
const COLUMNS = [0.23, 0.5, 0.77]
const FONT = 'system-ui, sans-serif'

/** A listener's poster as a data address. Nothing when the ground or the code does not come: without them it is none. */
export async function drawPoster({ person, figures, ...sources }: Poster) {
  const codeAddress = sources.code.replace(/^(?!data:)/, 'data:image/png;base64,')
  const pictures = [setBaseImage(sources.ground), codeAddress, setImgPath(person.headimg)]
  const [ground, code, head] = await Promise.all(pictures.map(loadPicture))
  if (!ground || !code) return
  const height = (ground.naturalHeight / ground.naturalWidth) * WIDTH

  return drawPicture(WIDTH, height, async ({ context }) => {
    const picture = (image: HTMLImageElement, x: number, y: number, size: number) =>
      context.drawImage(image, x * WIDTH, y * height, size * WIDTH, size * WIDTH)
    /** Sizes are parts of the width. */
    function write(text: unknown, x: number, y: number, { size = 0.03466, color = '#FFFFFF', weight = '' }) {
      context.font = `${weight} ${size * WIDTH}px ${FONT}`
      context.fillStyle = color
      context.fillText(String(text ?? ''), x * WIDTH, y)
    }

    if (head) picture(head, 0.4, 0.05, 0.2)
    context.drawImage(ground, 0, 0, WIDTH, height)

    context.textAlign = 'center'
    write(person.nickname, 0.5, 0.244 * height, { size: 0.04, color: '#333333' })
    for (const [place, middle] of COLUMNS.entries()) {
      const field = person.user_tag?.[place]
      if (field) write(field.name, middle, 0.3 * height, {})
      else {
        context.fillStyle = '#FFFFFF'
        context.fillRect((middle - 0.12) * WIDTH, 0.26 * height, 0.24 * WIDTH, 0.07 * height)
      }
    }
    for (const [place, figure] of [figures?.new_time, figures?.help, figures?.rate].entries())
      write(figure, COLUMNS[place], 0.38 * height, { size: 0.032, color: '#00A9FF', weight: 'bold' })

    context.textAlign = 'left'
    const small = { size: 0.03733, color: '#07429E' }
    context.font = `${small.size * WIDTH}px ${FONT}`
    const widthOf = (letter: string) => context.measureText(letter).width
    for (const [place, line] of layOut(toPlainText(person.introduction), 0.76 * WIDTH, widthOf).entries())
      write(line, 0.12, 0.56 * height + place * 0.06 * WIDTH, small)

    picture(code, 0.3747, 0.6742, 0.2506)
  })
}
