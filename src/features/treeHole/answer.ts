import { type Shaped, shape } from '@/common/api/shape'

/** An answer to a post, or a reply to another answer; both stand in one list. */
export const HelpAnswer = shape({
  /** 1 answers the post, 3 another answer. */
  mindtype: 'number',
  /** The answer's id. For a reply that of the answer beneath which it is shown. */
  comments_id: 'id',
  /** The id of a reply. */
  id: 'id?',
  uid: 'id?',
  nickname: 'text?',
  headimg: 'text?',
  uidnickname: 'text?',
  uid_headimg: 'text?',
  identity: 'number',
  uid_identity_id: 'number',
  /** To whom a reply speaks. */
  fidnickname: 'text?',
  /** 1 text, 2 voice. */
  type: 'number',
  conten: 'kept',
  /** Of a voice, in milliseconds. */
  time: 'count',
  create_time: 'value',
  likes: 'count',
  like: 'flag',
  replyShow: 'flag',
  /** 1: the author of the post has chosen it. */
  adopt_staus: 'number',
  sock_online: 'number',
  chatShow: 'flag',
})
export type HelpAnswer = Shaped<typeof HelpAnswer>

export const isReply = ({ mindtype }: HelpAnswer) => mindtype === 3
export const nameOf = (answer: HelpAnswer) => (isReply(answer) ? answer.uidnickname : answer.nickname) ?? ''
export const headOf = (answer: HelpAnswer) => (isReply(answer) ? answer.uid_headimg : answer.headimg)
export const isLiked = (answer: HelpAnswer) => Boolean(isReply(answer) ? answer.replyShow : answer.like)
export const isVoice = ({ type, time }: HelpAnswer) => type === 2 && time > 0
