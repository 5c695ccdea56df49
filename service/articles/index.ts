import { toCard } from '../directory/card'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { World } from '../engine/world'
import { listenersOf } from '../listeners/listener'
import { priceOf } from '../prices'
import { cases, articles as magazine } from './texts'

declare module '../engine/world' {
  interface World {
    /** How often each text has been read, by kind and id. */
    readings: Record<string, number>
  }
  interface Person {
    /** Texts that somebody has collected, as kind and id. */
    collectedTexts?: string[]
  }
}

type Fields = Record<string, unknown>
type Kind = 'article' | 'case'

const shelves = { article: magazine, case: cases }
const FIRST_READING = 300
const DAY_S = 86_400
const NEWEST_S = 1_798_700_000

/** What one can read in the app: the magazine, and what listeners tell of their work. */
export const articles: Subject = {
  paths: {
    ...pathsOf('article', 'index/Article/', {
      list: 'index/ArticleCategory/getPageList',
      read: 'getRead',
      related: 'relatedArticle',
    }),
    ...pathsOf('case', 'teacher/TeacherArticle/', {
      list: 'teacher/TeacherArticle/getPageList',
      read: 'readAdd',
      related: 'otherArticle',
    }),
    'index/Article/recommendTeacher': ({ world }) => {
      const person = listenersOf(world).find(({ listener }) => listener.status === 1)
      if (!person) return done({})
      const { id, headimg, nickname, listener } = person
      return done({ id, headimg, nickname, is_auth: 1, new_time: listener.hours, price: priceOf(person) })
    },
    'index/Article/moreRecommendTeacherV3': ({ me, world }) =>
      done(
        listenersOf(world)
          .slice(1, 4)
          .map((one) => toCard(one, me)),
      ),
  },
  tables: () => ({ readings: {} }),
}

function pathsOf(kind: Kind, area: string, names: { list: string; read: string; related: string }): Subject['paths'] {
  const shelf = shelves[kind]
  const keyOf = ({ id }: Fields) => `${kind}-${id}`
  const readingOf = (world: World, id: number) => world.readings[`${kind}-${id}`] ?? FIRST_READING + id * 37

  const toRow = (world: World, id: number) => {
    const { title, author, paragraphs } = shelf[id - 1]
    return {
      id,
      picture: `/uploads/article/${kind}-${id}.png`,
      title,
      content: paragraphs[0],
      author,
      reading_total: readingOf(world, id),
      time: dayOf(id),
    }
  }
  const idsOf = (theme: unknown) =>
    shelf.flatMap((text, at) => (theme === '全部' || theme === text.theme ? [at + 1] : []))

  return {
    [names.list]: ({ fields, world }) => {
      const { title, page, limit } = fields
      const length = Number(limit) || 10
      const start = (Math.max(1, Number(page) || 1) - 1) * length
      return done({
        list: idsOf(title)
          .slice(start, start + length)
          .map((id) => toRow(world, id)),
      })
    },
    [`${area}detail`]: ({ fields, me, world }) => {
      const id = Number(fields.id)
      const text = shelf[id - 1]
      if (!text) return refuse('文章不存在')
      const picture = `<p><img src="/uploads/article/${kind}-${id}.png?imageView2/0/w/345/h/200"></p>`
      return done({
        id,
        cid: 1,
        title: text.title,
        publish_time: dayOf(id),
        reading: readingOf(world, id),
        falg: me?.collectedTexts?.includes(keyOf(fields)) ?? false,
        content: picture + text.paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join(''),
      })
    },
    [`${area}${names.read}`]: ({ fields, world }) => {
      const sum = readingOf(world, Number(fields.id)) + 1
      world.readings[keyOf(fields)] = sum
      return done({ sum })
    },
    [`${area}${names.related}`]: ({ fields, world }) =>
      done(
        idsOf('全部')
          .filter((id) => id !== Number(fields.id))
          .slice(0, 3)
          .map((id) => toRow(world, id)),
      ),
    [`${area}collection`]: signedIn(({ fields, me }) => {
      const key = keyOf(fields)
      const others = (me.collectedTexts ?? []).filter((one) => one !== key)
      me.collectedTexts = Number(fields.status) === 1 ? [key, ...others] : others
      return done({}, Number(fields.status) === 1 ? '收藏成功' : '取消收藏成功')
    }),
  }
}

const dayOf = (id: number) => new Date((NEWEST_S - id * 3 * DAY_S) * 1000).toISOString().slice(0, 10)
