const FONT = 'PingFang SC, Microsoft YaHei, WenQuanYi Micro Hei, sans-serif'

export const drawCertificate = (title: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="440" viewBox="0 0 300 220">
<rect width="300" height="220" fill="#FBF6EA"/>
<rect x="10" y="10" width="280" height="200" fill="none" stroke="#C9A25F" stroke-width="2.5"/>
<rect x="16" y="16" width="268" height="188" fill="none" stroke="#E3CB9B"/>
<g font-family="${FONT}" text-anchor="middle" fill="#6B4E22">
<text x="150" y="62" font-size="26" font-weight="700" letter-spacing="8">证书</text>
<text x="150" y="104" font-size="17">${title}</text></g>
<g fill="#E6DAC0"><rect x="60" y="126" width="180" height="5" rx="2.5"/><rect x="60" y="142" width="150" height="5" rx="2.5"/></g>
<circle cx="228" cy="174" r="18" fill="#D9534F" opacity=".82"/><path d="m228 163 3.2 6.8 7.4 1-5.4 5.2 1.4 7.4-6.6-3.6-6.6 3.6 1.4-7.4-5.4-5.2 7.4-1Z" fill="#FBF6EA"/>
</svg>`

export const drawMedal = () =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120" viewBox="0 0 24 24">
<path d="M7 2h4l2 6H9ZM17 2h-4l-2 6h4Z" fill="#5DA9DB"/><circle cx="12" cy="15" r="7" fill="#F2B33D"/><circle cx="12" cy="15" r="5" fill="#FFD67A"/>
<path d="m12 11.6 1 2.2 2.4.3-1.8 1.6.5 2.4-2.1-1.2-2.1 1.2.5-2.4-1.8-1.6 2.4-.3Z" fill="#C9801A"/></svg>`

/** By the topic's id: a soft tile with a sign. */
export function drawTopic(id: number) {
  const [ground, ink, sign] = tiles[(id - 1) % tiles.length]
  return `<svg xmlns="http://www.w3.org/2000/svg" width="144" height="144" viewBox="0 0 24 24">
<rect width="24" height="24" rx="7" fill="${ground}"/><path d="${sign}" fill="none" stroke="${ink}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/></svg>`
}

const tiles = [
  ['#FDE7E4', '#D8605A', 'M12 17.5s-5.5-3.4-5.5-7.2A3 3 0 0 1 12 8.8a3 3 0 0 1 5.5 1.5c0 3.8-5.5 7.2-5.5 7.2Z'],
  ['#E6F0FB', '#3F82C4', 'M6.5 9.5h11v7.5h-11zM10 9.5V7h4v2.5M6.5 13h11'],
  [
    '#E8F5EA',
    '#4A9A5C',
    'M9 9.5a2 2 0 1 0 0-.1M15.5 12a1.4 1.4 0 1 0 0-.1M6 17.5c.3-3 1.4-4.5 3-4.5s2.7 1.5 3 4.5M13.5 17.5c.2-1.9.9-2.9 2-2.9s1.8 1 2 2.9',
  ],
  [
    '#FFF1DC',
    '#CC8420',
    'M7 14.5a3 3 0 0 1 .7-5.9 4.2 4.2 0 0 1 8 .9 2.6 2.6 0 0 1 .8 5M10 16.5l-.8 1.5M13.6 16.5l-.8 1.5',
  ],
  ['#F0EAFA', '#7D62B8', 'm6.5 12 5.5-4.8 5.5 4.8M8 11v6h8v-6M12 17v-3'],
  ['#E2F4F5', '#2E8F98', 'M6.5 8h11v7h-6l-3 2.5V15h-2zM9.5 11.5h5'],
  [
    '#E9EEF9',
    '#5270B8',
    'M9 11a2 2 0 1 0 0-.1M15 11a2 2 0 1 0 0-.1M6 17c.4-2.4 1.4-3.5 3-3.5s2.6 1.1 3 3.5c.4-2.4 1.4-3.5 3-3.5s2.6 1.1 3 3.5',
  ],
  ['#FBE8F1', '#C25289', 'M10 8.5a3 3 0 1 0 0 6 3 3 0 0 0 0-6M14 8.5a3 3 0 1 1 0 6'],
  [
    '#EAF4E2',
    '#6C9A3C',
    'M12 17.5V11M12 13c-3.5 0-5-1.8-5-5 3.5 0 5 1.8 5 5M12 11.5c0-2.6 1.5-4 4.5-4 0 2.8-1.5 4-4.5 4',
  ],
] as const

const WIDTH = 750
const HEIGHT = 1160
/** Through this hole the listener's head shows. */
const HOLE = { x: WIDTH / 2, y: HEIGHT * 0.05 + WIDTH * 0.1, r: WIDTH * 0.1 - 2 }
const columns = [0.23, 0.5, 0.77].map((part) => part * WIDTH)

/** What the app writes a listener's words and figures on. */
export const posterGround = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">
<linearGradient id="n" x2=".3" y2="1"><stop stop-color="#1D4666"/><stop offset=".45" stop-color="#2F7FB4"/><stop offset="1" stop-color="#BFE2F5"/></linearGradient>
<mask id="hole"><rect width="${WIDTH}" height="${HEIGHT}" fill="#fff"/><circle cx="${HOLE.x}" cy="${HOLE.y}" r="${HOLE.r}"/></mask>
<g mask="url(#hole)"><rect width="${WIDTH}" height="${HEIGHT}" fill="url(#n)"/>
<rect x="40" y="140" width="670" height="960" rx="32" fill="#fff"/><circle cx="${HOLE.x}" cy="${HOLE.y}" r="${HOLE.r + 8}" fill="#fff"/></g>
<path d="M652 44a34 34 0 1 0 30 48 28 28 0 0 1-30-48Z" fill="#FFE3A6"/>
<g fill="#fff"><circle cx="76" cy="58" r="3"/><circle cx="150" cy="96" r="2"/><circle cx="232" cy="40" r="2.5"/><circle cx="520" cy="52" r="2"/><circle cx="588" cy="104" r="2.5"/><circle cx="46" cy="118" r="2"/></g>
<g fill="#1A7ABC">${columns.map((x) => `<rect x="${x - 82}" y="313" width="164" height="50" rx="25"/>`).join('')}</g>
<g font-family="${FONT}" text-anchor="middle" font-size="21" fill="#656B72">
${['经验小时', '咨询人数', '好评率'].map((name, at) => `<text x="${columns[at]}" y="476">${name}</text>`).join('')}</g>
<path d="M90 512H660" stroke="#E8EEF3" stroke-width="2"/>
<rect x="64" y="574" width="622" height="190" rx="24" fill="#EFF8FE"/>
<text x="90" y="550" font-family="${FONT}" font-size="27" font-weight="700" fill="#333">想对你说</text>
<g font-family="${FONT}" text-anchor="middle"><text x="375" y="1012" font-size="27" font-weight="700" fill="#333">扫一扫，来找我说说话</text>
<text x="375" y="1052" font-size="21" fill="#656B72">Velqa · 夜里也有人听</text></g>
</svg>`

/** A friend's code stands in the white square. */
export const invitationGround = `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334" viewBox="0 0 750 1334">
<linearGradient id="n" x2=".3" y2="1"><stop stop-color="#16324A"/><stop offset=".55" stop-color="#2F7FB4"/><stop offset="1" stop-color="#FFE1CC"/></linearGradient>
<rect width="750" height="1334" fill="url(#n)"/>
<path d="M600 120a74 74 0 1 0 66 106 62 62 0 0 1-66-106Z" fill="#FFE3A6"/>
<g fill="#fff"><circle cx="96" cy="150" r="4"/><circle cx="220" cy="90" r="3"/><circle cx="420" cy="170" r="3"/><circle cx="300" cy="260" r="2.5"/><circle cx="80" cy="330" r="3"/></g>
<g font-family="${FONT}" fill="#fff"><text x="80" y="520" font-size="64" font-weight="700">夜里睡不着的时候，</text>
<text x="80" y="612" font-size="64" font-weight="700">有人在听。</text>
<text x="80" y="700" font-size="32">我在Velqa，找到了愿意听我说话的人。</text></g>
<rect x="56" y="980" width="638" height="298" rx="32" fill="#fff"/>
<g font-family="${FONT}"><text x="366" y="1090" font-size="38" font-weight="700" fill="#333">扫一扫，来坐坐</text>
<text x="366" y="1146" font-size="26" fill="#656B72">新朋友注册就有5元优惠券</text></g></svg>`
