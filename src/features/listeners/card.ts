import { readAs, type Shaped, shape } from '@/common/api/shape'
import { Advert } from '@/features/web/links'

/** One listener as the directories send them. */
export const TeacherCard = shape({
  id: 'id',
  name: 'text',
  picture: 'text?',
  /** Their voice introduction: an address, or a path on the image host. */
  voice: 'text?',
  /** 3 excellent listener, 4 supervisor. */
  identity: 'number',
  is_new_teacher: 'flag',
  sock_online: 'number',
  city: 'text?',
  skill_title: [{ title: 'text' }],
  /** All titles in one line; the pages that load listeners write it. */
  skill_title_text: 'text?',
  tags: [{ name: 'text' }],
  /** People helped, and hours of experience. */
  help: 'value',
  time: 'value',
  respone_rate: 'text?',
  shop_id: 'id?',
  shop_name: 'text?',
  ident: [{ name: 'text' }],
  price: 'value',
  /** Sells talks by the minute. */
  isMinuteCall: 'flag',
  /** The viewer's first call costs less here. */
  isFirstOrderCall: 'flag',
  status_v2: 'number',
  introduction: 'text?',
  /** The listener was proposed for a problem that the person has told. */
  problem: 'some',
})
export type TeacherCard = Shaped<typeof TeacherCard>

/** A strip of pictures among the listeners. */
const BannerItem = shape({ type: 'number!', list: [Advert] })
type BannerItem = Shaped<typeof BannerItem>

export type ListEntry = TeacherCard | BannerItem

export const isBanner = (entry: ListEntry): entry is BannerItem => 'type' in entry && entry.type === 888

/** A list as the service sends it: only the listeners have an id. */
export const readEntries = (sent: unknown[]): ListEntry[] =>
  sent.flatMap((entry) => {
    const strip = readAs(BannerItem, entry)
    if (strip && isBanner(strip)) return strip
    const card = readAs(TeacherCard, entry)
    return card ? withTitles(card) : []
  })

const busy: Record<number, string> = { 2: '忙碌中', 3: '通话中', 4: '服务中' }

/** What the listener is doing, or what a user can do with them now. */
export function workingState({ status_v2 = 0, isMinuteCall }: TeacherCard) {
  if (status_v2 === 1) return { isFree: true, label: isMinuteCall ? '立即通话' : '立即私聊' }
  return { isFree: false, label: busy[status_v2] ?? '休息中' }
}

export function withTitles<Card extends TeacherCard>(card: Card): Card {
  const titles = card.skill_title?.map(({ title }) => title).join('/')
  return titles ? { ...card, skill_title_text: titles } : card
}
