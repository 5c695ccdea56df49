/*
 * Answers the calls with which people write, change, adopt, delete and list their own posts and
 * answers. A post goes from `readPost` into `world.posts`; answers and replies both go through
 * `say` into `world.answers`, which then either hands them in for a look or has `tellOf` send a
 * notice. The lists read the same two tables back, newest first. Deleted posts move to
 * `world.deletedPosts`, because answers go on pointing to them by id. Whatever shows a person to
 * somebody else takes the face from `authorOf`, which keeps nameless authors nameless.
 */
import { cut, nextId } from '../engine/lists'
import { done, type Reach, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { handIn } from '../reviews'
import { type HelpAnswer, toItem } from './answer'
import { authorOf, type Post, toEntry } from './post'
import { categories } from './texts'

type Fields = Record<string, unknown>

/** Whose posts and answers are looked at before others see them. */
const WATCHED = 16
const INTERACTION = 10
/**
 * The refusal in `update` speaks of 3 minutes, so the two have to change together. At exactly 180
 * seconds a post can no longer be changed.
 */
const CHANGEABLE_S = 180

/** Posts and answers of one's own. */
export const writing: Subject['paths'] = {
  'helps/Help/create': signedIn(({ fields, me, world }) => {
    // Ids of deleted posts count as taken. If one were given out again, the new post would inherit
    // the answers of the old one.
    const id = nextId([world.posts, world.deletedPosts].flatMap(Object.keys))
    const waits = me.id === WATCHED
    const post: Post = {
      id,
      by: me.id,
      likes: 0,
      likedBy: [],
      created_at: nowInSeconds(),
      waits,
      ...readPost(fields),
    }
    world.posts[id] = post
    if (waits) handIn(world, 'post', id)
    // 0 tells the writer that the post still waits, 1 that it is out.
    return done({ biao: waits ? 0 : 1 })
  }),
  'helps/Help/editDetail': signedIn(({ fields, me, world }) => {
    const post = world.posts[Number(fields.help_id)]
    // A post that does not exist has no `by`, so it gets the same refusal as somebody else's.
    if (post?.by !== me.id) return refuse('帖子不存在')
    const { title, conten, photo } = toEntry(world, post, me)
    // The names are those that `readPost` reads, so the form can send them back to `update`.
    return done({ conten, type: post.isAnonymous ? 1 : 0, title, help_cate_id: post.category, photo })
  }),
  'helps/Help/update': signedIn(({ fields, me, world }) => {
    const post = world.posts[Number(fields.help_id)]
    if (post?.by !== me.id) return refuse('帖子不存在')
    if (!isChangeable(post)) return refuse('发布超过3分钟，不能修改')
    // `readPost` gives only text, category, namelessness and photos. Id, author and likes stay,
    // and so does `created_at`: an edit does not prolong the time for changes.
    Object.assign(post, readPost(fields))
    return done()
  }),
  'helps/HelpComments/create': signedIn((call) => say(call, call.me, call.fields)),
  'helps/HelpCommentsReply/create': signedIn((call) => {
    const { fields, me, world } = call
    const post = world.posts[Number(fields.help_id)]
    // The thread is the answer itself and all that has been said beneath it. With answer 7 by 27
    // and a reply to it by 15, `fid` may mean 27 or 15, each by the uid that the caller sees.
    const beneath = Number(fields.comments_id)
    // Only who shows there can be spoken to: else people could try whose id becomes nameless.
    const to = Object.values(world.answers)
      .filter((answer) => answer.id === beneath || answer.beneath === beneath)
      .find(({ by }) => post && authorOf(world, post, by, me).uid === Number(fields.fid))?.by
    return to ? say(call, me, fields, { beneath, to }) : refuse('该回答已删除')
  }),
  'helps/HelpComments/adopt': signedIn(({ fields, me, world }) => {
    const answer = world.answers[Number(fields.id)]
    // An unknown answer leads to no post and is refused here too, so `answer` exists from the next
    // line on.
    if (world.posts[answer?.post]?.by !== me.id) return refuse('只有楼主可以采纳')
    answer.isAdopted = true
    return done()
  }),
  'helps/Block/create': signedIn(({ fields, me }) => {
    me.hiddenPosts = [...(me.hiddenPosts ?? []), Number(fields.helps_id)]
    return done()
  }),
  'helps/Report/create': signedIn(() => done()),

  'helps/Help/myHelpPage': signedIn(({ me, world }) => {
    // With 5 likes now and 3 at the last look, `biao` is 1; after the list has been opened both
    // are 5 and it is 0.
    const likes = likesOf(world, me)
    return done({
      num: postsOf(world, me).length,
      num2: answersOf(world, me).length,
      num3: likes.length,
      biaomax: me.seenLikes ?? 0,
      biao: likes.length > (me.seenLikes ?? 0) ? 1 : 0,
    })
  }),
  'helps/Help/getMyHelpList': signedIn(({ fields, me, world }) => {
    // Functions, so that only the list asked for is built. The third one also changes `seenLikes`,
    // which must not happen when somebody opens another tab.
    const lists: (() => object[])[] = [
      () =>
        postsOf(world, me).map((post) => {
          const entry = toEntry(world, post, me)
          return { ...entry, ...toOwn(post, entry.count) }
        }),
      () => answersOf(world, me).map((answer) => toOwnAnswer(world, answer, me, me.id)),
      () => {
        const likes = likesOf(world, me)
        // An answer liked by three people gives three rows with the same `comments_id`. The `id`
        // that counts down, 3, 2, 1, tells them apart.
        const entries = likes.map(({ answer, by }, at) => ({
          ...toOwnAnswer(world, answer, me, by),
          id: likes.length - at,
          nickname3: me.nickname,
        }))
        // Opening the first page marks all likes as seen, not just those on it. Written as a
        // negation so that a missing page, which becomes NaN, counts as the first.
        if (!(Number(fields.page) > 1)) me.seenLikes = likes.length
        return entries
      },
    ]
    // An unknown tab gets the posts.
    return done(cut((lists[Number(fields.tabactive)] ?? lists[0])(), fields))
  }),
  'helps/Help/delete': signedIn(({ fields, me, world }) => {
    const id = Number(fields.id)
    const isPost = Number(fields.biao) === 1
    // Posts and answers are numbered separately, so the same id can mean one of each; `biao`
    // decides which table is meant.
    const owner = (isPost ? world.posts : world.answers)[id]?.by
    if (owner !== me.id) return refuse('内容不存在')
    if (isPost) {
      // Kept, not dropped: its id stays taken, and `toOwnAnswer` still learns from it whether the
      // author had a name. The answers stay where they are.
      world.deletedPosts[id] = world.posts[id]
      delete world.posts[id]
    } else {
      // The replies beneath an answer go with it, whoever wrote them.
      const gone = Object.values(world.answers).filter((answer) => answer.id === id || answer.beneath === id)
      for (const answer of gone) delete world.answers[answer.id]
    }
    return done({}, '删除成功')
  }),
}

declare module '../engine/world' {
  interface Person {
    /** Posts that somebody does not want to see again. */
    hiddenPosts?: number[]
    /**
     * How many likes there were when the first page of them was last opened. Missing counts as 0.
     */
    seenLikes?: number
  }
}

function readPost(fields: Fields) {
  // Anything but a list means no photos. Of an address only the part from `/uploads/` on is kept.
  const photos = Array.isArray(fields.photo) ? fields.photo.map(({ src }: { src: string }) => pathOf(src)) : []
  return {
    text: keepText(fields.conten),
    category: Number(fields.help_cate_id) || categories[1].id,
    isAnonymous: Number(fields.type) === 1,
    photos,
  }
}

/** Only what lies with the service. */
const pathOf = (address: string) => String(address).match(/\/uploads\/.*/)?.[0] ?? ''

/** Whoever is spoken to learns that somebody spoke, and neither who nor what. */
function say(reach: Reach, me: Person, fields: Fields, reply: Pick<HelpAnswer, 'beneath' | 'to'> = {}) {
  const { world } = reach
  const post = world.posts[Number(fields.help_id)]
  if (!post) return refuse('帖子已删除')
  const id = nextId(Object.keys(world.answers))
  const waits = me.id === WATCHED
  const type = Number(fields.type) === 2 ? 2 : 1
  // For type 2 `conten` is the address of an upload and is cut to its path; anything else is kept
  // as text.
  const text = type === 2 ? pathOf(String(fields.conten)) : keepText(fields.conten)
  const time = Number(fields.time) || 0
  world.answers[id] = {
    id,
    post: post.id,
    by: me.id,
    type,
    text,
    time,
    at: nowInSeconds(),
    likedBy: [],
    waits,
    ...reply,
  }
  // While an answer waits, nobody gets a notice from here.
  if (waits) handIn(world, 'answer', id)
  else tellOf(reach, world.answers[id])
  return done({ biao: waits ? 0 : 1 })
}

/**
 * Tells exactly one person, and nobody about their own words. If 27 answers a post by 15, 15 hears
 * of it; if 1001 then replies to 27, only 27 does. Nothing is sent when the post has gone.
 */
export function tellOf(reach: Reach, answer: HelpAnswer) {
  const post = reach.world.posts[answer.post]
  const to = answer.to ?? post?.by
  if (!post || to === answer.by) return
  const text = answer.to ? '有人回复了你的回答' : '你的树洞有了新的回答'
  notify(reach, to, {
    kind: 'helpMsg',
    title: '互动通知',
    text,
    message_type: INTERACTION,
    user_content: { help_id: post.id },
  })
}

const isChangeable = ({ created_at }: Post) => nowInSeconds() - created_at < CHANGEABLE_S

/**
 * Whole-number keys come in rising order whatever the order of insertion, so turning them round
 * puts the highest id first. `answersOf` relies on the same.
 */
const postsOf = (world: World, me: Person) =>
  Object.values(world.posts)
    .filter(({ by }) => by === me.id)
    .reverse()
const answersOf = (world: World, me: Person) =>
  Object.values(world.answers)
    .filter(({ by }) => by === me.id)
    .reverse()
/**
 * Sorted by answer and not by the time of the like, which is not stored.
 */
const likesOf = (world: World, me: Person) =>
  answersOf(world, me).flatMap((answer) => answer.likedBy.map((by) => ({ answer, by })))

const toOwn = (post: Post, count: number) => ({
  anonymous: post.isAnonymous,
  commentsnum: count,
  create_time_stamp: post.created_at,
  mindShow: isChangeable(post) ? 1 : 0,
})

/** With the face of whoever liked it: the author of an anonymous post has none here either. */
function toOwnAnswer(world: World, answer: HelpAnswer, me: Person, by: number) {
  const post = world.posts[answer.post]
  // One's own rows show one's real face. For others `authorOf` needs the post even after its
  // deletion, else a nameless author would come out.
  const shown = by === me.id ? me : authorOf(world, post ?? world.deletedPosts[answer.post], by, me)
  const { title, nickname, headimg, conten } = post ? toEntry(world, post, me) : gone
  const { adopt_staus = 0 } = post ? (toItem(world, post, answer, me) as { adopt_staus?: number }) : {}
  return {
    help_id: answer.post,
    comments_id: answer.id,
    headimg: shown.headimg,
    nickname: shown.nickname,
    title,
    create_time: answer.at,
    type: answer.type,
    conten: answer.text,
    time: answer.time,
    headimg2: headimg,
    nickname2: nickname,
    conten2: conten,
    adopt_staus,
  }
}
/**
 * Stands in for `toEntry` once the post is deleted, so it needs every field that `toOwnAnswer`
 * takes from there.
 */
const gone = { title: '', nickname: '', headimg: '', conten: '帖子已删除' }
