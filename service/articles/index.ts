/*
 * Serves two shelves of texts, the magazine and the listeners' cases, through one set of handlers
 * that `pathsOf` builds for each. A text has no stored id: its position on the shelf, counted from
 * 1, serves as one, and kind and id together form the key for readings and collections. Rows for
 * lists come from `toRow`, which works out the reading count and the date from that id. The
 * remaining paths give short selections of texts or recommend listeners.
 */
import { toCard } from '../directory/card'
import { cut, enlist } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds, writeDay } from '../engine/time'
import type { World } from '../engine/world'
import { hoursOf } from '../levels/points'
import { listenersOf } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { priceOf } from '../prices'
import { cases, articles as magazine } from './texts'

/**
 * Adds fields to the shared types by declaration merging. `readings` is required, so `tables`
 * below provides it empty; `collectedTexts` is optional, so readers have to allow for its absence.
 */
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
/**
 * The kind does more than pick a shelf: it is also part of the stored keys and of the picture file
 * names, so renaming one touches all three.
 */
type Kind = 'article' | 'case'

/**
 * Has to stand above `articles`, because `pathsOf` reads it while the module loads.
 */
const shelves = { article: magazine, case: cases }
/**
 * The position is the `cid` of a request: 1 asks for 恋爱技巧. The first entry stands for no filter,
 * and `idsOf` compares with that very word.
 */
const themes = ['全部', '恋爱技巧', '情感挽回', '心理健康', '情绪疏导']
const FIRST_READING = 300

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
    'index/Article/index': ({ fields, world }) =>
      done(firstOf('article', themes[Number(fields.cid)], Number(fields.limit), world)),
    'teacher/TeacherArticle/index': ({ world }) => done(firstOf('case', themes[0], 3, world)),
    'index/Article/recommendTeacher': ({ world }) => {
      // The first listener with status 1 is recommended; if there is none, the reply is an empty
      // object and not a refusal.
      const person = listenersOf(world).find((one) => statusOf(one) === 1)
      if (!person) return done({})
      const { id, headimg, nickname } = person
      return done({ id, headimg, nickname, is_auth: 1, new_time: hoursOf(world, person), price: priceOf(person) })
    },
    'index/Article/moreRecommendTeacherV3': ({ me, world }) =>
      done(
        listenersOf(world)
          .slice(1, 4)
          .map((one) => toCard(world, one, me)),
      ),
  },
  tables: () => ({ readings: {} }),
}

/**
 * Builds the handlers of one shelf. `names.list` is a complete path, while `read` and `related`
 * are appended to `area`, which therefore has to end with a slash.
 */
function pathsOf(kind: Kind, area: string, names: { list: string; read: string; related: string }): Subject['paths'] {
  const shelf = shelves[kind]
  const keyOf = ({ id }: Fields) => `${kind}-${id}`

  return {
    [names.list]: ({ fields, world }) =>
      done({ list: cut(idsOf(kind, fields.title), fields).map((id) => toRow(world, kind, id)) }),
    [`${area}detail`]: ({ fields, me, world }) => {
      const id = Number(fields.id)
      // Ids start at 1, so 0 or a number past the end finds nothing and is refused.
      const text = shelf[id - 1]
      if (!text) return refuse('文章不存在')
      const picture = `<p><img src="/uploads/article/${kind}-${id}.png?imageView2/0/w/345/h/200"></p>`
      return done({
        id,
        cid: 1,
        title: text.title,
        publish_time: dayOf(id),
        reading: readingOf(world, kind, id),
        falg: me?.collectedTexts?.includes(keyOf(fields)) ?? false,
        content: picture + text.paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join(''),
      })
    },
    [`${area}${names.read}`]: ({ fields, world }) => {
      // The first read turns the derived count into a stored one: text 1 starts at 300 + 37 = 337,
      // and 338 is saved. From then on the stored number counts.
      const sum = readingOf(world, kind, Number(fields.id)) + 1
      world.readings[keyOf(fields)] = sum
      return done({ sum })
    },
    // Related means the first three others on the shelf, whatever their theme: for text 2 these
    // are 1, 3 and 4.
    [`${area}${names.related}`]: ({ fields, world }) =>
      done(
        idsOf(kind, '全部')
          .filter((id) => id !== Number(fields.id))
          .slice(0, 3)
          .map((id) => toRow(world, kind, id)),
      ),
    [`${area}collection`]: signedIn(({ fields, me }) => {
      const isKept = Number(fields.status) === 1
      me.collectedTexts = enlist(me.collectedTexts, keyOf(fields), isKept)
      return done({}, isKept ? '收藏成功' : '取消收藏成功')
    }),
  }
}

/**
 * Ids are taken before the filter drops anything, so they stay the same under each theme.
 * Inserting or reordering texts shifts them, and stored readings and collections would then point
 * to other texts.
 */
const idsOf = (kind: Kind, theme: unknown) =>
  shelves[kind].flatMap((text, at) => (theme === '全部' || theme === text.theme ? [at + 1] : []))

const firstOf = (kind: Kind, theme: string, count: number, world: World) =>
  idsOf(kind, theme)
    .slice(0, count)
    .map((id) => toRow(world, kind, id))

const readingOf = (world: World, kind: Kind, id: number) => world.readings[`${kind}-${id}`] ?? FIRST_READING + id * 37

/**
 * Expects an id that exists, such as one from `idsOf`; with any other there is no text to take
 * apart and it throws.
 */
export function toRow(world: World, kind: Kind, id: number) {
  const { title, author, paragraphs } = shelves[kind][id - 1]
  return {
    id,
    picture: `/uploads/article/${kind}-${id}.png`,
    title,
    content: paragraphs[0],
    author,
    reading_total: readingOf(world, kind, id),
    time: dayOf(id),
  }
}

/**
 * Dates are counted back from now, three days for each id: text 1 is three days old, text 10
 * thirty. They move along with the clock.
 */
const dayOf = (id: number) => writeDay(nowInSeconds() - id * 3 * DAY_S)
