const FONT = 'PingFang SC, Microsoft YaHei, WenQuanYi Micro Hei, sans-serif'

const frame = (ground: string, drawing: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="646" height="480" viewBox="0 0 323 240"><rect width="323" height="240" fill="${ground}"/>${drawing}</svg>`

const lines = (x: number, y: number, widths: number[], fill = '#C9CED6') =>
  widths
    .map((width, at) => `<rect x="${x}" y="${y + at * 18}" width="${width}" height="6" rx="3" fill="${fill}"/>`)
    .join('')

/** What the pictures look like that somebody sends with an application, by the file's name. */
export const samples: Record<string, string> = {
  idcard_example: frame(
    '#DCEBF5',
    `<circle cx="161" cy="82" r="40" fill="#F3CDB0"/><path d="M118 80c-4-52 92-52 86 0-12-22-60-28-86 0Z" fill="#4A3B36"/>
<path d="M76 240c0-74 34-104 85-104s85 30 85 104Z" fill="#5C93BC"/><rect x="104" y="158" width="116" height="72" rx="7" fill="#fff"/>
${lines(114, 172, [48, 36, 56], '#A9C6DC')}<rect x="182" y="170" width="28" height="36" rx="4" fill="#A9C6DC"/>
<circle cx="102" cy="200" r="13" fill="#F3CDB0"/><circle cx="222" cy="200" r="13" fill="#F3CDB0"/>`,
  ),
  example: frame(
    '#E9E2D4',
    `<g transform="rotate(-3 161 120)"><rect x="72" y="18" width="180" height="210" fill="#FFFDF6"/>
<g font-family="KaiTi, STKaiti, ${FONT}" fill="#2F3A55"><text x="162" y="52" font-size="20" text-anchor="middle">承诺书</text>
<g font-size="13"><text x="88" y="84">本人承诺所填资料真实，</text><text x="88" y="106">为每一位求助者保守秘密，</text><text x="88" y="128">认真倾听，不评判。</text>
<text x="154" y="180">承诺人：安然</text><text x="154" y="202">2027年1月1日</text></g></g></g>`,
  ),
  comment_example: frame(
    '#EEF1F5',
    `<rect x="86" y="14" width="152" height="226" rx="14" fill="#fff"/><rect x="100" y="34" width="40" height="40" rx="10" fill="#2BA0E7"/>
<text x="150" y="52" font-family="${FONT}" font-size="15" font-weight="700" fill="#333">Velqa</text><text x="150" y="71" font-size="14" fill="#F2A93B">★★★★★</text>
${lines(100, 96, [124, 110, 124, 70])}<rect x="100" y="186" width="124" height="30" rx="15" fill="#D6EBF9"/>`,
  ),
  proof_example: frame(
    '#EEF1F5',
    `<rect x="58" y="24" width="208" height="192" rx="10" fill="#fff"/><text x="162" y="62" text-anchor="middle" font-family="${FONT}" font-size="17" font-weight="700" fill="#333">累计服务时长</text>
<text x="162" y="112" text-anchor="middle" font-family="${FONT}" font-size="38" font-weight="700" fill="#0F6AA6">1280小时</text>${lines(84, 140, [156, 156, 100])}`,
  ),
}
