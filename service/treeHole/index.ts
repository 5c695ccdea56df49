import { addBanners } from '../banners'
import { cut, enlist } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person, World } from '../engine/world'
import { hoursOf } from '../levels/points'
import { priceOf } from '../prices'
import { hasBlocked } from '../relations'
import { listAnswers } from './answer'
import { addCrowd } from './crowd'
import { addPosts, authorOf, type Post, toEntry } from './post'
import { categories } from './texts'
import { tellOf, writing } from './writing'

declare module '../engine/world' {
  interface Person {
    /** What somebody has looked for in the tree hole, the last one first. */
    searchedPosts?: string[]
  }
}

const MOST_WORDS = 10
const ABOVE_THE_SQUARE = 15
const BESIDE_A_POST = 17

/** What people tell everybody, by name or without one. */
export const treeHole: Subject = {
  paths: {
    'helps/HelpCate/index': () => done(categories),
    'helps/Help/index': ({ fields, me, world }) => {
      if (fields.type === 'find') {
        const post = world.posts[Number(fields.id)]
        const isThere = post && (!post.waits || post.by === me?.id)
        return isThere ? done(toDetails(world, post, me)) : gone
      }
      const word = keepText(fields.conten)
      const category = fields.type === 'search' ? 0 : Number(fields.id)
      const found = Object.values(world.posts)
        .filter((post) => !post.waits && !isHiddenFrom(world, post, me))
        .filter((post) => (!category || post.category === category) && post.text.includes(word))
        .reverse()
      const page = (Number(fields.page) || 0) + 1
      return done(cut(found, { page, limit: fields.show }).map((post) => toEntry(world, post, me)))
    },
    'helps/HelpSearch/index': signedIn(({ me }) =>
      done({ list: (me.searchedPosts ?? []).map((conten) => ({ conten })) }),
    ),
    'helps/HelpSearch/create': signedIn(({ fields, me }) => {
      const word = keepText(fields.conten)
      me.searchedPosts = enlist(me.searchedPosts, word).slice(0, MOST_WORDS)
      return done()
    }),
    'helps/HelpSearch/delete': signedIn(({ me }) => {
      me.searchedPosts = []
      return done()
    }),
    'helps/HelpCommentsLike/create': signedIn(({ fields, me, world }) => {
      const isPost = Number(fields.type) === 2
      const liked = isPost ? world.posts[Number(fields.help_id)] : world.answers[Number(fields.comments_id)]
      if (!liked) return refuse('内容已删除')
      if (liked.likedBy.includes(me.id)) return refuse('您已经点过赞了')
      liked.likedBy.push(me.id)
      return done({}, '点赞成功')
    }),
    ...writing,
  },
  tables: () => ({ posts: {}, deletedPosts: {}, answers: {} }),
  cast(world) {
    addPosts(world)
    addBanners(world, ABOVE_THE_SQUARE, '把心事说给懂的人听', '每天十分钟，学会睡个好觉')
    addBanners(world, BESIDE_A_POST, '倾听师成长营')
  },
  scenes: { crowd: addCrowd },
  reviews: {
    post({ world }, { id, result }) {
      const post = world.posts[Number(id)]
      if (post && result === 1) post.waits = false
    },
    answer(reach, { id, result }) {
      const answer = reach.world.answers[Number(id)]
      if (!answer || result !== 1) return
      answer.waits = false
      tellOf(reach, answer)
    },
  },
}

/** Blocked by itself, or with whoever shows as its author. */
const isHiddenFrom = (world: World, post: Post, me?: Person) =>
  me && (me.hiddenPosts?.includes(post.id) || hasBlocked(me, { id: authorOf(world, post, post.by, me).uid }))

/** How the service says that there is nothing any more. */
const gone = { code: 1, msg: { isdel: 1, msg: '该树洞已被删除' } as unknown as string, data: {} }

function toDetails(world: World, post: Post, me?: Person) {
  const author = world.people[post.by]
  const comments = listAnswers(world, post, me)
  const isListener = !post.isAnonymous && author.listener
  return {
    ...toEntry(world, post, me),
    review_staus: 1,
    create_time: post.created_at,
    comments,
    adopt: comments.find((answer) => 'adopt_staus' in answer && answer.adopt_staus === 1),
    user_info: isListener
      ? [
          {
            identity_id: author.identity_id,
            price: priceOf(author),
            new_time: hoursOf(world, author),
            count: isListener.helped,
          },
        ]
      : [],
  }
}
