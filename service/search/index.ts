/*
 * Finds listeners by a word and remembers what people searched for. Both search paths run the same
 * `find`: one returns the first few matches as suggestions, the other a page of them. `historyOf`
 * picks one of two separate histories from the request's `type`, for reading, adding and clearing
 * alike. Visitors can search and read an empty history, but changing one takes a log-in.
 */
import { toCard } from '../directory/card'
import { enlist, pageOf } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { listenersOf, type Provider } from '../listeners/listener'
import { topicOf } from '../listeners/topics'
import { evaluationsOf } from '../orders/evaluations'

declare module '../engine/world' {
  interface Person {
    /** What somebody has searched for, the last one first; courses have a list of their own. */
    searched?: string[]
    searchedCourses?: string[]
  }
}

const MOST_WORDS = 10
const MOST_SUGGESTED = 8
const hotWords = ['失恋', '失眠', '婚姻', '职场压力', '原生家庭', 'EAP 员工关怀']

/** Finds listeners by name, field and introduction. */
export const search: Subject = {
  paths: {
    'search/Search/topSearch': () => done(toRows(hotWords)),
    'search/SearchHistory/searchHistory': ({ fields, me }) => done(toRows(me?.[historyOf(fields)] ?? [])),
    'search/SearchHistory/create': signedIn(({ fields, me }) => {
      const [text, history] = [keepText(fields.content), historyOf(fields)]
      // The latest word stands first, so the cut at ten drops the oldest.
      me[history] = enlist(me[history], text).slice(0, MOST_WORDS)
      return done()
    }),
    'search/SearchHistory/delete': signedIn(({ fields, me }) => {
      me[historyOf(fields)] = []
      return done()
    }),
    'user/User/getHotListener': ({ world }) =>
      done(
        listenersOf(world)
          .sort((a, b) => b.listener.helped - a.listener.helped)
          .slice(0, 5)
          .map(({ id, nickname, headimg, online_state, listener }) => ({
            id,
            picture: headimg,
            name: nickname,
            sock_online: online_state,
            time: Math.round(listener.hours / 24),
            comment: evaluationsOf(world, id).length,
          })),
      ),
    'search/Search/getIndexSearchAssociationV3': ({ fields, me, world }) =>
      done(
        find(listenersOf(world), fields)
          .slice(0, MOST_SUGGESTED)
          .map((one) => toCard(world, one, me)),
      ),
    'search/Search/getIndexTeacherSearchV3': ({ fields, me, world }) =>
      done(pageOf(find(listenersOf(world), fields), fields, (one) => toCard(world, one, me))),
  },
}

/**
 * A missing or different `type` falls back to `searched`. The literal types let the result index a
 * person directly.
 */
const historyOf = ({ type }: Record<string, unknown>) =>
  Number(type) === 1 ? ('searchedCourses' as const) : ('searched' as const)

const toRows = (words: string[]) => words.map((text) => ({ text }))

/** `identity` 2 asks for counsellors alone. */
function find(listeners: Provider[], { content, identity }: Record<string, unknown>) {
  const word = keepText(content)
  return listeners.filter(({ nickname, identity_id, listener }) => {
    const texts = [nickname, listener.introduction, ...listener.subjects, ...listener.subjects.map(topicOf)]
    // An empty word has to find nobody: each string includes the empty one, so without the first
    // test everybody would match. A word may stand in a subject or in its topic, and `?.` skips a
    // text that is missing.
    return word && (Number(identity) !== 2 || identity_id === 2) && texts.some((text) => text?.includes(word))
  })
}
