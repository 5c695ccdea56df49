import type { Chance } from './chance'

const grounds = [
  ['#F6E3D3', '#EBC9B4'],
  ['#DCEBF3', '#B7D3E4'],
  ['#E4EFE2', '#BFD8C0'],
  ['#EFE4F0', '#D3BFDB'],
  ['#F7EBCF', '#EBD3A0'],
  ['#E3E8F4', '#BAC6E2'],
] as const
const skins = ['#F9DCC8', '#F5D0B5', '#EFC3A4', '#FBE3D3'] as const
const hairs = ['#2B2426', '#3A2C2A', '#4A3630', '#1F2228', '#5A4038'] as const
const clothes = ['#FFFFFF', '#6F93A8', '#C98F7B', '#8FA68E', '#D9B26F', '#A58BB3', '#4E6578', '#E3C5B5'] as const

type Hair = { back?: string; front: string }

/** Hair is drawn around a face whose middle is at 100, 92. */
const womensHair: Hair[] = [
  {
    back: 'M52 96C48 40 152 40 148 96C150 130 156 150 150 172H50C44 150 50 130 52 96Z',
    front: 'M59 96C54 56 82 45 108 48C136 50 146 72 141 96C132 82 118 74 106 66C96 80 78 84 59 96Z',
  },
  {
    back: 'M54 94C50 40 150 40 146 94C148 112 148 126 140 134H60C52 126 52 112 54 94Z',
    front: 'M62 90C60 58 80 50 100 50C120 50 140 58 138 90C130 78 124 74 116 72C100 76 80 74 74 73C68 78 65 84 62 90Z',
  },
  {
    back: 'M84 42A17 17 0 1 1 116 42A17 17 0 1 1 84 42Z',
    front: 'M61 94C56 60 78 46 100 46C122 46 144 60 139 94C134 76 122 66 100 64C78 66 66 76 61 94Z',
  },
  {
    back: 'M54 98C46 44 150 36 147 96C150 120 166 140 152 168C140 176 130 160 130 150H70C60 168 44 170 46 150C46 130 54 120 54 98Z',
    front: 'M59 97C54 56 82 45 100 47C126 45 146 62 141 97C136 80 126 70 114 64C104 72 76 78 59 97Z',
  },
]
const mensHair: Hair[] = [
  {
    front: 'M61 90C54 56 76 42 102 44C130 42 146 60 139 90C136 80 134 74 128 70C110 74 88 70 78 66C68 72 64 80 61 90Z',
  },
  { front: 'M61 88C56 58 72 50 80 46C100 34 146 44 139 88C136 78 132 72 126 66C106 62 86 66 70 70C64 76 62 82 61 88Z' },
  { front: 'M62 84C58 54 80 46 100 46C120 46 142 54 138 84C134 74 128 66 120 64H80C72 66 66 74 62 84Z' },
]

const smiles = ['M90 113Q100 121 110 113', 'M91 113Q100 119 109 113', 'M89 112Q100 123 111 112'] as const
const eyes = [
  '<circle cx="84" cy="95" r="2.8"/><circle cx="116" cy="95" r="2.8"/>',
  '<path d="M79 96Q84 91 89 96M111 96Q116 91 121 96" fill="none" stroke="#3A2F2F" stroke-width="2.4" stroke-linecap="round"/>',
] as const
const glasses =
  '<g fill="none" stroke="#5B5350" stroke-width="2"><circle cx="84" cy="96" r="11"/><circle cx="116" cy="96" r="11"/><path d="M95 95Q100 92 105 95"/></g>'

/** A friendly face. */
export function drawPortrait({ pick, between }: Chance, who: 'man' | 'woman'): string {
  const [light, deep] = pick(grounds)
  const skin = pick(skins)
  const hair = pick(hairs)
  const { back, front } = pick(who === 'woman' ? womensHair : mensHair)
  const shirt = pick(clothes)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="0 0 200 200">
<radialGradient id="g" cx=".5" cy=".35" r=".8"><stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></radialGradient>
<rect width="200" height="200" fill="url(#g)"/>
${back ? `<path d="${back}" fill="${hair}"/>` : ''}
<path d="M30 204C32 164 62 152 84 148H116C138 152 168 164 170 204Z" fill="${shirt}"/>
<path d="M86 122H114V146C114 162 86 162 86 146Z" fill="${skin}"/>
<path d="M86 128Q100 142 114 128V134Q100 148 86 134Z" fill="#000" opacity=".07"/>
<ellipse cx="62" cy="97" rx="6" ry="9" fill="${skin}"/><ellipse cx="138" cy="97" rx="6" ry="9" fill="${skin}"/>
<path d="M62 88C62 60 78 52 100 52C122 52 138 60 138 88C138 116 120 134 100 134C80 134 62 116 62 88Z" fill="${skin}"/>
<g fill="#E89A8C" opacity=".28"><ellipse cx="78" cy="107" rx="8" ry="5"/><ellipse cx="122" cy="107" rx="8" ry="5"/></g>
<g fill="#3A2F2F">${pick(eyes)}</g>
<path d="${pick(smiles)}" fill="none" stroke="#B5655A" stroke-width="2.6" stroke-linecap="round"/>
<path d="${front}" fill="${hair}"/>
${between(0, 3) === 0 ? glasses : ''}
</svg>`
}
