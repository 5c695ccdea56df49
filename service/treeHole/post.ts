import { nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { categories, texts } from './texts'

declare module '../engine/world' {
  interface World {
    /** What people tell everybody, by its id. */
    posts: Record<number, Post>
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
  comments: number
  /** Seconds since 1970. */
  created_at: number
}

/** Ids of people whom nobody can find: each belongs to one post. */
const UNKNOWN = 90_000_000

export function addPosts(world: World) {
  for (const [at, { by, category, text, isAnonymous = false, photos = [], likes = 0, comments = 0 }] of texts
    .toReversed()
    .entries()) {
    const id = 300 + at
    const created_at = nowInSeconds() - (at * 7 + 1) * 3600
    world.posts[id] = { id, by, category, text, isAnonymous, photos, likes, comments, created_at, likedBy: [] }
  }
}

/** A post as somebody else, or its author, sees it in a list. */
export function toEntry(world: World, post: Post, viewer?: Person) {
  const { id, by, isAnonymous, category, text, photos, likes, likedBy, comments, created_at } = post
  const author = world.people[by]
  const isKnown = !isAnonymous || viewer?.id === by
  return {
    help_id: id,
    type: 1,
    uid: isKnown ? by : UNKNOWN + id,
    identity: isKnown ? author.identity_id : 0,
    is_auth: isKnown && author.identity_id ? 1 : 0,
    nickname: isAnonymous ? '匿名用户' : author.nickname,
    headimg: isAnonymous ? '/uploads/head/anonymous.png' : author.headimg,
    sock_online: isAnonymous ? 0 : author.online_state,
    chatShow: !isAnonymous,
    is_recommend: likes > 100 ? 1 : 0,
    sorting: 0,
    conten: text,
    photo: photos.map((src) => ({ src })),
    title: categories.find((one) => one.id === category)?.title ?? '',
    count: comments,
    point_num: likes + likedBy.length,
    create_time: writeTime(created_at),
  }
}
