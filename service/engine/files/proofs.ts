const WIDTH = 690
const HEIGHT = 917
const FONT = 'PingFang SC, Microsoft YaHei, WenQuanYi Micro Hei, sans-serif'

/** The paper of a proof of hours; what it says is written on it by the app. */
const paper = `<rect width="${WIDTH}" height="${HEIGHT}" fill="#FDF9EF"/>
<rect x="24" y="24" width="${WIDTH - 48}" height="${HEIGHT - 48}" rx="14" fill="none" stroke="#C9A25F" stroke-width="5"/>
<rect x="38" y="38" width="${WIDTH - 76}" height="${HEIGHT - 76}" rx="8" fill="none" stroke="#E3CB9B" stroke-width="2"/>
<g fill="none" stroke="#C9A25F" stroke-width="3"><path d="M56 84V70a14 14 0 0 1 14-14h14M${WIDTH - 56} 84V70a14 14 0 0 0-14-14h-14M56 ${HEIGHT - 84}v14a14 14 0 0 0 14 14h14M${WIDTH - 56} ${HEIGHT - 84}v14a14 14 0 0 1-14 14h-14"/></g>
<circle cx="345" cy="150" r="44" fill="#F3E4C2"/><path d="M345 176s-26-16-26-34a14.5 14.5 0 0 1 26-8 14.5 14.5 0 0 1 26 8c0 18-26 34-26 34z" fill="#C9A25F"/>
<path d="M190 326H500" stroke="#E3CB9B" stroke-width="2"/>`

const seal = `<g fill="none" stroke="#D2423A"><circle cx="84" cy="84" r="76" stroke-width="6"/><circle cx="84" cy="84" r="66" stroke-width="1.5"/></g>
<path d="m84 50 8.5 23.5 25 .9-19.7 15.4 6.9 24L84 99.9l-20.7 13.9 6.9-24-19.7-15.4 25-.9z" fill="#D2423A"/>
<text x="84" y="42" font-family="${FONT}" font-size="15" text-anchor="middle" fill="#D2423A">平台证明</text>`

const draw = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`

const words = [
  '兹证明 ＊＊＊ 先生/女士',
  '身份证号码：＊＊＊＊＊＊',
  '于＊年＊月＊日入驻平台担任倾听师，',
  '期间累计（线上）完成个案时长＊小时。',
]

/** By the name behind `proof-`. */
export const proofs: Record<string, string> = {
  ground: draw(WIDTH, HEIGHT, paper),
  seal: draw(168, 168, seal),
  sample: draw(
    WIDTH,
    HEIGHT,
    `${paper}<g font-family="${FONT}" text-anchor="middle"><text x="345" y="300" font-size="50" font-weight="700" fill="#7A4E01">个案时长证明</text>
${words.map((line, at) => `<text x="345" y="${[400, 472, 524, 576][at]}" font-size="28" fill="#2D2E29">${line}</text>`).join('')}</g>
<g transform="translate(${WIDTH - 241} ${HEIGHT - 240})" opacity=".75">${seal}</g>
<text x="345" y="720" font-family="${FONT}" font-size="90" font-weight="700" text-anchor="middle" fill="#C9A25F" opacity=".22" transform="rotate(-18 345 690)">样例</text>`,
  ),
}
