import { readAs, type Shaped } from '@/common/api/shape'
import { type Notice, NoticeType } from './notice'

/** What a tap on a notice opens. */
export type Target =
  /** The chat with this person, or a known chat. */
  | { partner: number }
  | { chat: string }
  /** A link as the service sends it. An article counts as read then. */
  | { link: string; isArticle?: boolean }
  | { isBack: true }

const Payload = {
  jpush_type: 'number',
  url: 'text',
  help_id: 'id?',
  uid: 'id?',
  fid: 'id?',
} as const
type Payload = Shaped<typeof Payload>

const PRICES = 'module_my/setPrice'

/** These titles lead to one page, whatever else the notice holds. */
const byTitle: Record<string, string | undefined> = {
  保证金退款通知: 'module_my/bill_bjz',
  成长套餐服务审核通知: PRICES,
  命理套餐服务审核通知: PRICES,
  成长套餐提醒开通通知: PRICES,
  命理套餐提醒开通通知: PRICES,
}

const byType: Record<number, string | undefined> = {
  [NoticeType.Follower]: 'module_my/fans',
  [NoticeType.Score]: 'module_my/master_score_record',
  [NoticeType.Profile]: 'module_my/qsinformation',
  [NoticeType.Listeners]: 'utterance/utterance',
  [NoticeType.Orders]: 'module_my/order',
}

/** Nothing when the notice is only there to be read. A talk comes first, then the title, the payload, and last the type. */
export function targetOf(notice: Notice, me?: number): Target | undefined {
  const { title, message_type: type, user_content, jump_param } = notice
  const sender = otherOf(me, notice.receive_user_id, notice.send_user_id)
  if ((!type || type === NoticeType.Talk) && sender) return { partner: sender }
  if (Object.hasOwn(byTitle, title)) return leadTo(byTitle[title])

  const payload = readAs(Payload, parse(user_content)) ?? { url: '' }
  const isWhole = typeof user_content === 'object'
  return (isWhole && followPush(payload)) || followPush(jump_param) || followType(type, payload, sender, me)
}

const followPush = ({ jpush_type, url = '' }: Pick<Payload, 'jpush_type'> & { url?: string } = {}) =>
  jpush_type === 0 || jpush_type === 1 ? leadTo(url) : undefined

function followType(type = 0, payload: Payload, sender: number | undefined, me?: number): Target | undefined {
  switch (type) {
    case NoticeType.Encouragement: {
      const partner = otherOf(me, payload.uid, payload.fid)
      return partner ? { partner } : undefined
    }
    case NoticeType.Message:
      return sender ? { partner: sender } : undefined
    case NoticeType.TreeHole:
      return payload.help_id ? { link: `module_mind/fordetails?id=${payload.help_id}` } : undefined
    case NoticeType.Back:
      return { isBack: true }
    case NoticeType.Article:
    case NoticeType.Link:
      return payload.url ? { link: payload.url, isArticle: true } : undefined
    default:
      return leadTo(byType[type])
  }
}

function leadTo(link = ''): Target | undefined {
  if (link.includes('/chat/')) return { chat: link }
  return link ? { link } : undefined
}

/** Of two people the one who is not me: the second when I am the first. */
const otherOf = (me: number | undefined, first?: number, second?: number) =>
  (first === me ? second : first) || undefined

/** What a notice is about may come as JSON. */
export function parse(content: unknown) {
  if (typeof content !== 'string') return content
  try {
    return JSON.parse(content)
  } catch {
    return undefined
  }
}
