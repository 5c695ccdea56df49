import type { Advert } from '@/features/web/links'

/** One listener as the directories send them. */
export interface TeacherCard {
  id: number
  name: string
  picture?: string
  /** Their voice introduction: an address, or a path on the image host. */
  voice?: string
  /** 3 excellent listener, 4 supervisor. */
  identity?: number
  is_new_teacher?: boolean | number
  sock_online?: number
  city?: string
  skill_title?: { title: string }[]
  /** All titles in one line; the pages that load listeners write it. */
  skill_title_text?: string
  tags?: { name: string }[]
  /** People helped, and hours of experience. */
  help?: number | string
  time?: number | string
  respone_rate?: string
  shop_id?: number
  shop_name?: string
  ident?: { name: string }[]
  price?: number | string
  /** Sells talks by the minute. */
  isMinuteCall?: boolean | number
  /** The viewer's first call costs less here. */
  isFirstOrderCall?: boolean | number
  status_v2?: number
  introduction?: string
  /** The listener was proposed for a problem that the person has told. */
  problem?: unknown
}

/** A strip of pictures among the listeners. */
interface BannerItem {
  type: 888
  list: Advert[]
}

export type ListEntry = TeacherCard | BannerItem

export const isBanner = (entry: ListEntry): entry is BannerItem => 'type' in entry && entry.type === 888

const busy: Record<number, string> = { 2: '忙碌中', 3: '通话中', 4: '服务中' }

/** What the listener is doing, or what one can do with them now. */
export function workingState({ status_v2 = 0, isMinuteCall }: TeacherCard) {
  if (status_v2 === 1) return { isFree: true, label: isMinuteCall ? '立即通话' : '立即私聊' }
  return { isFree: false, label: busy[status_v2] ?? '休息中' }
}

export function withTitles<Card extends TeacherCard>(card: Card): Card {
  const titles = card.skill_title?.map(({ title }) => title).join('/')
  return titles ? { ...card, skill_title_text: titles } : card
}
