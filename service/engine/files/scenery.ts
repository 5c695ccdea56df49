import type { Chance } from './chance'

/** Sky above and below, sun, then the hills from far to near. */
const moods = [
  ['#FCE9DA', '#F7CDB6', '#FFF6E6', '#E9B7A0', '#CF9A8B', '#A97C7C'],
  ['#E4F1F8', '#BBDCEE', '#FFFFFF', '#9CC7DD', '#74A9C6', '#4F86A6'],
  ['#E9F2E6', '#C7DEC6', '#FFFBE8', '#A9C9AB', '#83AC8B', '#5F8C70'],
  ['#ECE6F4', '#CDC1E3', '#FFF4F1', '#B3A4D2', '#9182B8', '#6D6296'],
  ['#26324F', '#4A5A86', '#F7EFD2', '#3F4E78', '#323F63', '#26314E'],
  ['#FDF0D5', '#F6D9A8', '#FFFFFF', '#E6BF87', '#C99C6A', '#A17C55'],
] as const

interface Picture {
  width: number
  height: number
  title?: string
}

/** Hills under a wide sky, with a line of text where the path names one. */
export function drawScenery({ pick, between }: Chance, { width, height, title = '' }: Picture): string {
  const [top, bottom, sun, ...hills] = pick(moods)
  const unit = Math.min(width, height)
  const hill = (color: string, place: number) => {
    const y = height * (0.55 + 0.14 * place)
    const rise = () => y - between(-4, 16) * 0.01 * unit
    return `<path d="M0 ${y}C${width * 0.2} ${rise()} ${width * 0.35} ${rise()} ${width * 0.5} ${y}S${width * 0.85} ${rise()} ${width} ${y - 0.06 * unit}V${height}H0Z" fill="${color}"/>`
  }
  const size = Math.min(height * 0.2, (width * 0.72) / Math.max(title.length, 6))
  const isNight = top === '#26324F'
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<linearGradient id="s" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>
<rect width="${width}" height="${height}" fill="url(#s)"/>
<circle cx="${width * 0.01 * between(66, 86)}" cy="${height * 0.01 * between(24, 40)}" r="${unit * 0.13}" fill="${sun}" opacity=".9"/>
${hills.map(hill).join('')}
<text x="${width * 0.07}" y="${height * 0.4}" font-size="${size}" font-weight="600" font-family="PingFang SC, Microsoft YaHei, WenQuanYi Micro Hei, sans-serif" fill="${isNight ? '#FFFFFF' : '#4A4145'}">${title}</text>
</svg>`
}
