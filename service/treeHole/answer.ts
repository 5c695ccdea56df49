import type { Person, World } from '../engine/world'
import { authorOf, type Post } from './post'

declare module '../engine/world' {
  interface World {
    /** What was said to the posts, by its id. */
    answers: Record<number, HelpAnswer>
  }
}

export interface HelpAnswer {
  id: number
  post: number
  by: number
  /** A reply stands beneath an answer and speaks to somebody. */
  beneath?: number
  to?: number
  type: 1 | 2
  text: string
  /** Of a voice, in milliseconds. */
  time: number
  /** Seconds since 1970. */
  at: number
  likedBy: number[]
  isAdopted?: boolean
  /** Nobody else sees it before it has been looked at. */
  waits?: boolean
}

export const answersTo = (world: World, post: Post, viewer?: Person) =>
  Object.values(world.answers).filter((one) => one.post === post.id && (!one.waits || one.by === viewer?.id))

/** With replies right behind the answer that they stand beneath. */
export function listAnswers(world: World, post: Post, viewer?: Person) {
  const all = answersTo(world, post, viewer)
  return all
    .filter(({ beneath }) => !beneath)
    .toReversed()
    .flatMap((answer) => [answer, ...all.filter(({ beneath }) => beneath === answer.id)])
    .map((answer) => toItem(world, post, answer, viewer))
}

export function toItem(world: World, post: Post, answer: HelpAnswer, viewer?: Person) {
  const { id, beneath, to, type, text, time, at, likedBy, isAdopted } = answer
  const { uid, nickname, headimg, identity, sock_online, chatShow } = authorOf(world, post, answer.by, viewer)
  const isLiked = viewer !== undefined && likedBy.includes(viewer.id)
  const common = {
    uid,
    identity,
    sock_online,
    chatShow,
    type,
    conten: text,
    time,
    create_time: at,
    likes: likedBy.length,
  }
  if (!beneath) {
    return { ...common, mindtype: 1, comments_id: id, nickname, headimg, like: isLiked, adopt_staus: isAdopted ? 1 : 0 }
  }
  return {
    ...common,
    mindtype: 3,
    comments_id: beneath,
    id,
    uidnickname: nickname,
    uid_headimg: headimg,
    fidnickname: to ? authorOf(world, post, to, viewer).nickname : '',
    replyShow: isLiked,
  }
}
