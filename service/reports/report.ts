import type { Conversation } from '../chat/conversation'
import type { Signed } from '../engine/subject'
import { DAY_S, midnight, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { findPerson, isUnknown } from '../relations/unknown'
import { issues } from './texts'

declare module '../engine/world' {
  interface World {
    /** Oldest first. */
    reports: Report[]
  }
}

export interface Report {
  order_id: string
  /** Who has filed it. */
  by: number
  /** As the author knows them. */
  reported_uid: number
  scene_id: number
  content_id: string
  issue_type_id: number
  description: string
  contact_type: number
  contact: string
  /** Both as the app sends them: joined by commas. */
  chat_ids: string
  images: string
  /** The author does not know whom they have reported. */
  is_anonymous: 0 | 1
  /** 1 under review, 2 reviewed. */
  review_status: 1 | 2
  /** 1 once it has been withdrawn. */
  status: 0 | 1
  platform_reply: string
  /** Whether its author has seen how it stands. */
  is_seen: boolean
  /** Seconds since 1970. */
  created: number
  reviewed?: number
  withdrawn?: number
}

const CONVERSATION = 10
const MOST_PICTURES = 4
const LISTED_DAYS = 30
const WITHDRAWALS_A_DAY = 3

/** What can be filled in, as the service keeps it; a text says what is wrong with it. */
export function readReport({ fields, me, world, isKept }: Signed): string | Partial<Report> {
  const text = (name: string) => String(fields[name] ?? '')
  const reported = findPerson(world, fields.reported_uid)
  if (!reported || reported.id === me.id) return '举报对象不存在'
  const issue = issues.find(({ id }) => id === Number(fields.issue_type_id))
  if (!issue) return '请选择具体的举报问题'
  if (!text('description')) return '请描述举报问题'
  if (!text('contact').trim()) return '请输入联系方式'

  const images = split(text('images'))
  if (images.length > MOST_PICTURES || !images.every(isKept)) return '图片材料不存在，请重新上传'

  const scene_id = Number(fields.scene_id)
  const chat_ids = split(text('chat_ids'))
  if (scene_id === CONVERSATION) {
    const chat = world.conversations[Number(fields.content_id)]
    // By the id that was sent: nobody learns whether somebody anonymous is the one whom they talk to.
    const isTheirs = chat?.members.includes(me.id) && chat.members.includes(Number(fields.reported_uid))
    if (!isTheirs || !chat_ids.length || !areIn(chat, chat_ids)) return '聊天证据不属于被举报的会话'
  }

  return {
    reported_uid: Number(fields.reported_uid),
    is_anonymous: isUnknown(world, fields.reported_uid) ? 1 : 0,
    scene_id,
    content_id: text('content_id'),
    issue_type_id: issue.id,
    description: text('description').slice(0, 800),
    contact_type: Number(fields.contact_type) || 1,
    contact: text('contact'),
    chat_ids: chat_ids.join(),
    images: images.join(),
  }
}

const split = (list: string) => list.split(',').filter(Boolean)

const areIn = ({ messages }: Conversation, ids: string[]) =>
  ids.every((id) => messages.some(({ mid, sub_type }) => mid === Number(id) && sub_type === 'message'))

/** As the app reads it. */
export function toRecord(world: World, report: Report) {
  const { nickname, headimg } = findPerson(world, report.reported_uid) ?? { nickname: '', headimg: '' }
  return {
    ...report,
    issue: issues.find(({ id }) => id === report.issue_type_id)?.name ?? '',
    create_time: writeTime(report.created),
    review_time_date: report.reviewed ? writeTime(report.reviewed) : '',
    reported: report.is_anonymous ? { nickname: '匿名用户', headimg: '' } : { nickname, headimg },
  }
}

/** Of the last days, the newest first, without those that were withdrawn. */
export const reportsOf = ({ reports }: World, me: Person, review_status?: number) =>
  reports
    .filter(({ by, status, created }) => by === me.id && !status && created > nowInSeconds() - LISTED_DAYS * DAY_S)
    .filter((report) => !review_status || report.review_status === review_status)
    .reverse()

export function countWithdrawals({ reports }: World, me: Person) {
  return WITHDRAWALS_A_DAY - reports.filter(({ by, withdrawn = 0 }) => by === me.id && withdrawn >= midnight()).length
}
