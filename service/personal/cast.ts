import type { World } from '../engine/world'

const introductions: Record<number, string> = {
  15: '喜欢傍晚的风，和楼下那只不认人的猫。最近在学着一个人吃饭。',
  1001: '在写字楼的二十三层，看得见别人家的灯。',
  1006: '图书馆常驻。上岸以后要去看一次海。',
}

/** Others have no pictures on their pages. */
const photos: Record<number, string[]> = {
  27: ['/uploads/head/woman-27.png', '/uploads/photo/27-window.png', '/uploads/photo/27-desk.png'],
  2003: ['/uploads/photo/2003-balcony.png'],
  29: ['/uploads/head/woman-29.png', '/uploads/photo/29-tea.png'],
  30: ['/uploads/head/man-30.png', '/uploads/photo/30-study.png'],
  32: ['/uploads/head/man-32.png', '/uploads/photo/32-studio.png'],
}

const certificates: Record<number, string[]> = {
  27: ['国家二级心理咨询师', '倾听师五星认证', '危机干预培训'],
  32: ['注册心理师', '临床心理学硕士'],
}

const SUSPENDED = 2018

export function addProfiles({ people }: World) {
  for (const [id, introduction] of Object.entries(introductions)) people[Number(id)].about = { introduction }
  for (const [id, pictures] of Object.entries(photos)) people[Number(id)].photos = pictures
  for (const [id, titles] of Object.entries(certificates))
    people[Number(id)].certificates = titles.map((title) => `/uploads/certificate/${title}.png`)
  people[SUSPENDED].isSuspended = true
}
