import { type Shaped, shape } from '@/common/api/shape'
import { get_time } from '@/common/tools/times'

/** The kinds of notices, in the order of the messages tab. */
export const kindNames = { system: '系统', order: '订单', helpMsg: '互动' } as const
export type NoticeKind = keyof typeof kindNames

export const NoticeType = {
  RefundRequest: 1,
  Follower: 3,
  Encouragement: 8,
  CompletionRequest: 9,
  TreeHole: 10,
  Talk: 11,
  Message: 12,
  Score: 14,
  Profile: 18,
  Listeners: 20,
  Back: 30,
  Orders: 99,
  Article: 100,
  Link: 101,
} as const

export const Notice = shape({
  id: 'id',
  title: 'text',
  /** Markup. */
  text: 'kept',
  /** Seconds, or the date as text. */
  timestamp: 'value',
  message_type: 'number',
  send_user_id: 'id?',
  receive_user_id: 'id?',
  /** A request for a refund, or for the completion of an order, has been answered: 1 yes, 2 no. */
  end_staus: 'count',
  af_status: 'count',
  /** What it is about. Goes back with an answer as it came. */
  user_content: 'raw',
  jump_param: { jpush_type: 'number', url: 'text' },
})
export type Notice = Shaped<typeof Notice>

export const timeOf = ({ timestamp }: Pick<Notice, 'timestamp'>) => (timestamp ? get_time(timestamp) : '')
