/** Each stands in the middle of a square of 120, the ground at 98. */
const draw = (width: number, ground: string, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
<ellipse cx="60" cy="98" rx="${width}" ry="7" fill="${ground}"/>${shapes}</svg>`

const star = (x: number, y: number, size: number, colour: string) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="${colour}" stroke="${colour}" stroke-width="3" stroke-linejoin="round" d="M0-10 2.9-4 9.5-3.1 4.8 1.5 5.9 8.1 0 5-5.9 8.1-4.8 1.5-9.5-3.1-2.9-4Z"/>`

const rose = (x: number, y: number, [dark, light]: [string, string]) =>
  `<circle cx="${x}" cy="${y}" r="13" fill="${dark}"/><path d="M${x - 8} ${y + 1}a8 8 0 0 1 15-4 6 6 0 0 1-11 5 4 4 0 0 1 6-4" fill="none" stroke="${light}" stroke-width="3.5" stroke-linecap="round"/>`

/** What people thank each other with, by name. */
export const gifts: Record<string, string> = {
  tea: `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
<ellipse cx="56" cy="98" rx="44" ry="7" fill="#E8D3BF"/>
<path d="M84 58h10a12 12 0 0 1 0 26H80" fill="none" stroke="#F2A68B" stroke-width="7" stroke-linecap="round"/>
<path d="M22 50h66v20c0 16-12 26-33 26S22 86 22 70Z" fill="#F6B79E"/>
<path d="M22 50h18v44c-12-4-18-12-18-24Z" fill="#FBD0BD"/>
<ellipse cx="55" cy="50" rx="33" ry="8" fill="#FCE9DA"/>
<ellipse cx="55" cy="51" rx="27" ry="5.5" fill="#B97A4B"/>
<g fill="none" stroke="#CBDDE6" stroke-width="5" stroke-linecap="round">
<path d="M43 36c-5-7 5-10 0-18"/><path d="M57 34c-5-8 5-12 0-21"/><path d="M71 36c-5-7 5-10 0-18"/>
</g>
</svg>`,
  lamp: draw(
    30,
    '#E9DDC4',
    `<circle cx="60" cy="48" r="42" fill="#FFF3CF"/><path d="M56 56h8v34h-8z" fill="#C99A6B"/>
<path d="M42 90h36a4 4 0 0 1 4 8H38a4 4 0 0 1 4-8Z" fill="#B98555"/>
<path d="M44 20h32l14 38a4 4 0 0 1-4 5H34a4 4 0 0 1-4-5Z" fill="#FFCE73"/>
<path d="M44 20h12l-6 43H34a4 4 0 0 1-4-5Z" fill="#FFE0A3"/>
<path d="M74 64v12" stroke="#C99A6B" stroke-width="3" stroke-linecap="round"/><circle cx="74" cy="79" r="3.5" fill="#F29C6B"/>`,
  ),
  moon: draw(
    34,
    '#D5DFEE',
    `<path d="M70 14a40 40 0 1 0 26 58A34 34 0 0 1 70 14Z" fill="#FFD980"/>
<path d="M70 14a40 40 0 0 0-42 62A44 44 0 0 1 70 14Z" fill="#FFE9B3"/>
<path d="M46 60q5 5 10 0" fill="none" stroke="#B98538" stroke-width="3.5" stroke-linecap="round"/>
<circle cx="45" cy="70" r="4" fill="#F9B79B"/>${star(88, 36, 0.9, '#9CC6E8')}${star(102, 56, 0.5, '#BFD9EE')}
<path d="M22 92a11 11 0 0 1 10-15 15 15 0 0 1 28 0 10 10 0 0 1 8 15 8 8 0 0 1-5 2H27a8 8 0 0 1-5-2Z" fill="#F4F8FC"/>`,
  ),
  flowers: draw(
    28,
    '#E6D6CC',
    `<path d="M30 46q30-24 60 0L70 96H50Z" fill="#8FC29B"/>${rose(42, 38, ['#F08A8A', '#FFD0CB'])}${rose(78, 38, ['#F6A86C', '#FFE0BF'])}${rose(60, 26, ['#E8718A', '#FFC6D0'])}${rose(60, 47, ['#F4A0B0', '#FFE2E6'])}
<path d="M28 52 60 66l32-14-22 46H50Z" fill="#FBE6D4"/><path d="M28 52 60 66 50 98Z" fill="#FFF3E8"/>
<path d="M47 79h26v6H47z" fill="#E8718A"/><path d="M60 82c-6-8-16-7-15 0s10 6 15 0c6-8 16-7 15 0s-10 6-15 0" fill="#F08A9C"/>`,
  ),
  umbrella: draw(
    22,
    '#D3DFE6',
    `<path d="M60 20v66a9 9 0 0 0 18 0" fill="none" stroke="#A9805C" stroke-width="5" stroke-linecap="round"/>
<path d="M60 18a48 44 0 0 1 48 44q-8-8-16 0-8-8-16 0-8-8-16 0-8-8-16 0-8-8-16 0-8-8-16 0a48 44 0 0 1 48-44Z" fill="#6DB3DE"/>
<path d="M60 18q-16 14-16 44-8-8-16 0-8-8-16 0a48 44 0 0 1 48-44Z" fill="#A3D2EE"/>
<path d="M60 18q16 14 16 44-8-8-16 0-8-8-16 0 0-30 16-44Z" fill="#FDF2D8"/><path d="M60 12v7" stroke="#A9805C" stroke-width="5" stroke-linecap="round"/>`,
  ),
  cake: draw(
    46,
    '#EBD8D2',
    `<path d="M22 62h76v30a6 6 0 0 1-6 6H28a6 6 0 0 1-6-6Z" fill="#F7CFA0"/><path d="M22 76h76v8H22z" fill="#E98D8D"/>
<path d="M22 62a10 10 0 0 1 10-12h56a10 10 0 0 1 10 12v6a6 6 0 0 1-12 2 7 7 0 0 1-13 2 7 7 0 0 1-13 2 7 7 0 0 1-13-3 7 7 0 0 1-13 0 6 6 0 0 1-12-5Z" fill="#FFF4EC"/>
<path d="M56 28h8v23h-8z" fill="#9CCBE8"/><path d="M60 8c7 8 6 16 0 16s-7-8 0-16Z" fill="#FFB84D"/>
<circle cx="38" cy="48" r="7" fill="#E5596B"/><circle cx="82" cy="48" r="7" fill="#E5596B"/><circle cx="36" cy="46" r="2" fill="#FFC2C8"/><circle cx="80" cy="46" r="2" fill="#FFC2C8"/>`,
  ),
  bear: draw(
    36,
    '#E3D3C3',
    `<circle cx="34" cy="24" r="12" fill="#C08F63"/><circle cx="86" cy="24" r="12" fill="#C08F63"/><circle cx="34" cy="25" r="6" fill="#F0CDA8"/><circle cx="86" cy="25" r="6" fill="#F0CDA8"/>
<ellipse cx="60" cy="82" rx="30" ry="17" fill="#C08F63"/><ellipse cx="60" cy="42" rx="35" ry="30" fill="#D3A273"/>
<ellipse cx="60" cy="52" rx="15" ry="11" fill="#FBE7D0"/><circle cx="45" cy="38" r="4" fill="#4B3A2E"/><circle cx="75" cy="38" r="4" fill="#4B3A2E"/>
<ellipse cx="60" cy="47" rx="5" ry="3.5" fill="#4B3A2E"/><path d="M54 55q6 5 12 0" fill="none" stroke="#4B3A2E" stroke-width="3" stroke-linecap="round"/>
<path d="M60 94c-20-12-17-24-8-24 5 0 8 5 8 5s3-5 8-5c9 0 12 12-8 24Z" fill="#EE7C84"/><circle cx="35" cy="80" r="9" fill="#D3A273"/><circle cx="85" cy="80" r="9" fill="#D3A273"/>`,
  ),
  stars: draw(
    30,
    '#D6DDEB',
    `<path d="M40 26h40v10q14 8 14 24v26a12 12 0 0 1-12 12H38a12 12 0 0 1-12-12V60q0-16 14-24Z" fill="#DCEBF7"/>
<path d="M26 70h68v16a12 12 0 0 1-12 12H38a12 12 0 0 1-12-12Z" fill="#BCD8EF"/>
${star(42, 84, 0.95, '#FFC857')}${star(62, 80, 1.05, '#F59AA6')}${star(80, 85, 0.85, '#7FBCE6')}${star(50, 64, 0.8, '#9AD0B0')}${star(73, 60, 0.8, '#FFC857')}${star(58, 47, 0.6, '#F9B27C')}
<path d="M37 14h46a3 3 0 0 1 3 3v8a3 3 0 0 1-3 3H37a3 3 0 0 1-3-3v-8a3 3 0 0 1 3-3Z" fill="#C99A6B"/><path d="M34 58q0-10 8-15" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`,
  ),
}
