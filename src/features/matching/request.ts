import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import type { PagePath } from '@/common/routes'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { TeacherCard } from '@/features/listeners/card'

const Ordering = shape({
  order_data: {
    order_id: 'value',
    /** "connection" while listeners hear of it, "match" once some have signed up. */
    page: 'text',
    /** 0 is none. */
    coupon_id: 'value',
  },
  connection_data: { push_count: 'count', teacher_list: [{ headimg: 'text?' }] },
  match_data: { teacher_list: [TeacherCard], count_down_ms: 'end', tip: 'text?' },
  init: { cancel_tip: 'flag' },
})

/** What the service knows of the person's request for a talk. Without `order_data` none is running. */
export type Ordering = Shaped<typeof Ordering>

/** Nothing when it did not come. */
export async function readOrdering(): Promise<Ordering | undefined> {
  const reply = await whileSignedIn(api.GETMATCHORDERGETORDERING({}, Ordering))
  if (!reply?.data) return
  const { order_data, match_data, ...rest } = reply.data
  // Where there is nothing the service may send an empty record.
  return {
    ...rest,
    order_data: order_data?.order_id || order_data?.page ? order_data : undefined,
    match_data: match_data?.teacher_list || match_data?.count_down_ms ? match_data : undefined,
  }
}

/** Opening the next page takes no longer than this. */
const OPENING_MS = 1000
let handedOn: { now: Ordering; at: number } | undefined

/** Hands a request that was just read to the page that opens next, which then shows it from its first moment. */
export function handOn(now: Ordering) {
  handedOn = { now, at: Date.now() }
}

export function takeOver() {
  const { now, at = 0 } = handedOn ?? {}
  handedOn = undefined
  return Date.now() - at < OPENING_MS ? now : undefined
}

/** Where a running request is followed. */
export const pageOf = ({ page }: NonNullable<Ordering['order_data']>): PagePath =>
  page === 'connection' ? 'pages/module_home/matching/oneMatching' : 'pages/module_home/matching/matchingSuccess'
