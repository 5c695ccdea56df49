import { hoursAgo, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { hide } from '../relations/unknown'
import { categories, texts } from './texts'

declare module '../engine/world' {
  interface World {
    /** What people tell everybody, by its id. */
    posts: Record<number, Post>
    /** What its authors have taken back. Whoever was anonymous there stays so. */
    deletedPosts: Record<number, Post>
  }
}

export interface Post {
  id: number
  by: number
  /** Nobody but the author learns whose it is. */
  isAnonymous: boolean
  category: number
  text: string
  photos: string[]
  /** Ids of those who like it, and likes from before this world began. */
  likedBy: number[]
  likes: number
  /** Seconds since 1970. */
  created_at: number
  waits?: boolean
}

/** Ids of people whom nobody can find: each belongs to one post. */
const UNKNOWN = 90_000_000

export function addPosts(world: World) {
  let lastAnswer = 600
  for (const [at, { by, category, text, isAnonymous = false, photos = [], likes = 0, answers = [] }] of texts
    .toReversed()
    .entries()) {
    const id = 300 + at
    const created_at = hoursAgo((texts.length - at) * 7 - 6)
    world.posts[id] = { id, by, category, text, isAnonymous, photos, likes, likedBy: [], created_at }
    for (const [by, text] of answers) {
      const answer = {
        id: ++lastAnswer,
        post: id,
        by,
        text,
        type: 1 as const,
        time: 0,
        at: created_at + 900,
        likedBy: [],
      }
      world.answers[answer.id] = answer
    }
  }
}

/** Who wrote something beneath a post, as others may know them: the author of an anonymous one stays so there too. */
export function authorOf(world: World, post: Post, by: number, viewer?: Person) {
  const author = world.people[by]
  const isHidden = post.isAnonymous && by === post.by
  return {
    uid: isHidden && viewer?.id !== by ? hide(world, by, UNKNOWN + post.id) : by,
    identity: isHidden ? 0 : author.identity_id,
    nickname: isHidden ? '匿名用户' : author.nickname,
    headimg: isHidden ? '' : author.headimg,
    sock_online: isHidden ? 0 : author.online_state,
    chatShow: !isHidden,
  }
}

/** A post as somebody else, or its author, sees it in a list. */
export function toEntry(world: World, post: Post, viewer?: Person) {
  const { id, by, category, text, photos, likes, likedBy, created_at } = post
  const author = authorOf(world, post, by, viewer)
  return {
    ...author,
    help_id: id,
    type: 1,
    is_auth: author.identity ? 1 : 0,
    is_recommend: likes > 100 ? 1 : 0,
    sorting: 0,
    conten: text,
    photo: photos.map((src) => ({ src })),
    title: categories.find((one) => one.id === category)?.title ?? '',
    count: Object.values(world.answers).filter((answer) => answer.post === id && !answer.waits).length,
    point_num: likes + likedBy.length,
    create_time: writeTime(created_at),
  }
}
