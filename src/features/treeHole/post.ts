import { readAs, type Shaped, shape } from '@/common/api/shape'
import type { Advert } from '@/features/web/links'

/** One post of the tree hole. */
export const HelpPost = shape({
  help_id: 'id',
  type: 'number',
  uid: 'id?',
  /** The author's: 0 user, 1 listener, 2 counsellor. */
  identity: 'number',
  is_auth: 'number',
  nickname: 'text',
  headimg: 'text?',
  sock_online: 'number',
  /** The author's page may be opened. */
  chatShow: 'flag',
  is_recommend: 'number',
  /** Above 0 it stands first for good. */
  sorting: 'number',
  conten: 'kept',
  photo: [{ src: 'text!' }],
  /** Its category. */
  title: 'text?',
  count: 'count',
  point_num: 'count',
})
export type HelpPost = Shaped<typeof HelpPost>

/** A listener whom the service puts among the posts. */
export const PostedListener = shape({
  type: 'number',
  uid: 'id',
  nickname: 'text',
  headimg: 'text?',
  sock_online: 'number',
  is_certification: 'flag',
  new_time: 'value',
  price: 'value',
})
export type PostedListener = Shaped<typeof PostedListener>

interface AdvertRow {
  type: 888
  list: readonly Advert[]
}

export type Entry = HelpPost | PostedListener | AdvertRow

export const isAdvertRow = (entry: Entry): entry is AdvertRow => entry.type === 888
/** What tells the entries of a list apart. */
export function keyOf(entry: Entry) {
  if (isAdvertRow(entry)) return 'adverts'
  return isListener(entry) ? `listener${entry.uid}` : entry.help_id
}

/** Also of an entry as it came, whose type may be a text. */
export const isListener = (entry: Entry): entry is PostedListener => Number(entry.type) === 10

/** A page as the service sends it: among the posts there may be listeners. */
export const readEntries = (sent: unknown[] = []) =>
  sent
    .map((entry) => (isListener(entry as Entry) ? readAs(PostedListener, entry) : readAs(HelpPost, entry)))
    .filter((entry) => entry !== undefined)
