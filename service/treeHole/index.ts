import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { addPosts, toEntry } from './post'
import { categories } from './texts'

/** What people tell everybody, by name or without one. */
export const treeHole: Subject = {
  paths: {
    'helps/HelpCate/index': () => done(categories),
    'helps/Help/index': ({ fields, me, world }) => {
      const category = Number(fields.id)
      const length = Number(fields.show) || 10
      const start = (Number(fields.page) || 0) * length
      const found = Object.values(world.posts).filter((post) => !category || post.category === category)
      return done(found.slice(start, start + length).map((post) => toEntry(world, post, me)))
    },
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
