import { type Shaped, shape } from '@/common/api/shape'

/** One's own report, as the service keeps it. */
export const Report = shape({
  order_id: 'text!',
  issue: 'text',
  description: 'text',
  images: 'text',
  chat_ids: 'text',
  create_time: 'text',
  review_status: 'number',
  /** 0 while nobody has closed it. */
  status: 'number',
  review_time_date: 'text',
  platform_reply: 'text',
  reported: { headimg: 'text', nickname: 'text' },
  reported_uid: 'value',
  scene_id: 'value',
  content_id: 'value',
  is_anonymous: 'flag',
})
export type Report = Shaped<typeof Report>

export const Review = { Pending: 1, Done: 2 } as const

/** A pending report that is closed: only its author can have done that, by withdrawing it. */
export const isWithdrawn = ({ review_status, status }: Report) => review_status === Review.Pending && status === 1

/** Both withdrawal and new material are for reports that nobody has decided on. */
export const isOpen = ({ review_status, status }: Report) => review_status === Review.Pending && status === 0
