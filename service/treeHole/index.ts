import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { addPosts, toEntry } from './post'
import { categories } from './texts'

declare module '../engine/world' {
  interface Person {
    /** What somebody has looked for in the tree hole, the last one first. */
    searchedPosts?: string[]
  }
}

const PAGE_LENGTH = 10

/** What people tell everybody, by name or without one. */
export const treeHole: Subject = {
  paths: {
    'helps/HelpCate/index': () => done(categories),
    'helps/Help/index': ({ fields, me, world }) => {
      if (fields.type === 'find') {
        const post = world.posts[Number(fields.id)]
        return post ? done(toEntry(world, post, me)) : refuse('帖子已删除')
      }
      const word = keepText(fields.conten)
      const category = fields.type === 'search' ? 0 : Number(fields.id)
      const length = Number(fields.show) || PAGE_LENGTH
      const start = (Number(fields.page) || 0) * length
      const found = Object.values(world.posts)
        .filter((post) => (!category || post.category === category) && post.text.includes(word))
        .reverse()
      return done(found.slice(start, start + length).map((post) => toEntry(world, post, me)))
    },
    'helps/HelpSearch/index': signedIn(({ me }) =>
      done({ list: (me.searchedPosts ?? []).map((conten) => ({ conten })) }),
    ),
    'helps/HelpSearch/create': signedIn(({ fields, me }) => {
      const word = keepText(fields.conten)
      me.searchedPosts = [word, ...(me.searchedPosts ?? []).filter((one) => one !== word)].slice(0, 10)
      return done()
    }),
    'helps/HelpSearch/delete': signedIn(({ me }) => {
      me.searchedPosts = []
      return done()
    }),
    'helps/HelpCommentsLike/create': signedIn(({ fields, me, world }) => {
      const post = world.posts[Number(fields.help_id)]
      if (!post) return refuse('帖子已删除')
      post.likedBy.push(me.id)
      return done({}, '点赞成功')
    }),
  },
  tables: () => ({ posts: {} }),
  cast: addPosts,
}
