import { type Shaped, shape } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { drawPicture } from '@/features/posters/canvas'

/** For how many hours somebody has listened, and since when. */
export const Proof = shape({
  name: 'text?',
  id_number: 'text?',
  year: 'value',
  month: 'value',
  day: 'value',
  order_time: 'value',
})
export type Proof = Shaped<typeof Proof>

export const TITLE = '个案时长证明'
export const WIDTH = 345
const HEIGHT = 458.5

export const pictures = {
  ground: () => setBaseImage('/static/images/proof-ground.png'),
  seal: () => setBaseImage('/static/images/proof-seal.png'),
}

interface Line {
  /** Where it stands, from the top. */
  y: number
  /** Every second piece is what sets this proof apart. */
  pieces: string[]
}

export function linesOf({ name, id_number, year, month, day, order_time }: Proof): Line[] {
  const lines: [y: number, pieces: unknown[]][] = [
    [200, ['兹证明', name, '先生/女士']],
    [236, ['身份证号码：', id_number]],
    [262, ['于', year, '年', month, '月', day, '日入驻平台担任', '倾听师', '，']],
    [288, ['期间累计（线上）完成个案时长', order_time, '小时。']],
  ]
  return lines.map(([y, pieces]) => ({ y, pieces: pieces.map((piece) => String(piece ?? '')) }))
}

/** As a data address. Rejects when one of its two pictures does not come: without them it proves nothing. */
export const drawProof = (proof: Proof, date: string) =>
  drawPicture(WIDTH, HEIGHT, async ({ context, load }) => {
    const [ground, seal] = await Promise.all([load(pictures.ground()), load(pictures.seal())])
    if (!ground || !seal) throw new Error('A picture of the proof did not come')
    context.drawImage(ground, 0, 0, WIDTH, HEIGHT)

    context.font = 'bold 25px "Microsoft YaHei", sans-serif'
    context.fillStyle = '#7A4E01'
    context.textAlign = 'center'
    context.fillText(TITLE, WIDTH / 2, 150)

    context.textAlign = 'left'
    context.font = '500 14px "PingFang SC", sans-serif'
    for (const { y, pieces } of linesOf(proof)) {
      let x = (WIDTH - context.measureText(pieces.join('')).width) / 2
      for (const [place, piece] of pieces.entries()) {
        context.fillStyle = place % 2 ? '#BD2014' : '#2D2E29'
        context.fillText(piece, x, y)
        x += context.measureText(piece).width
      }
    }

    context.drawImage(seal, WIDTH - 120.5, HEIGHT - 120, 84, 84)
    context.fillStyle = '#000000'
    context.textAlign = 'right'
    context.font = '14px "PingFang SC", sans-serif'
    context.fillText(date, WIDTH - 31.5, HEIGHT - 52)
  })
