/*
 * Keeps what a user wants solved: a choice among the offered topics and their subjects, plus a
 * question in their own words. Both saving paths end in keep, which stores names rather than ids,
 * and the edit path finds the tags again by comparing those names with the offered tree.
 */
import { done, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person } from '../engine/world'
import { topics } from '../listeners/topics'

const MOST_LETTERS = 80

/**
 * Built once when the module loads. Topics have parent 0, subjects the id of their topic.
 */
const offered = topics.map(({ id, name, subjects }) => ({
  ...asTag({ id, name }, 0, id),
  icon: `/static/topics/${id}.png`,
  children: subjects.map((subject, place) => asTag(subject, id, place + 1)),
}))

function asTag({ id, name }: { id: number; name: string }, parent_id: number, sort: number) {
  return { id, name, parent_id, sort, is_system: 1 }
}

/** What users want solved. Listeners read it above their chat. */
export const problems: Subject = {
  paths: {
    'user/Tag/getTagCateList': signedIn(() => done(offered)),
    'user/UserTag/addTagQuestionV2': signedIn(({ fields, me }) => keep(me, fields)),
    'user/UserTag/setUpdateTagQuestion': signedIn(({ fields, me }) => keep(me, fields)),
    'user/UserTag/skipTagQuestion': signedIn(() => done()),
    'user/UserTag/editTagQuestion': signedIn(({ me }) => {
      const names = me.problems ?? []
      const tags = offered.flatMap((topic) => {
        const children = topic.children.filter(({ name }) => names.includes(name))
        // A topic chosen by itself comes back with an empty list of children.
        return children.length || names.includes(topic.name) ? [{ ...topic, children }] : []
      })
      return done({ question: me.question ?? '', tags })
    }),
  },
}

/** A topic counts for itself only without problems of its own. */
function keep(me: Person, fields: Record<string, unknown>) {
  const sent = Array.isArray(fields.tag) ? fields.tag : []
  const chosen = offered
    .flatMap((topic) => [topic, ...topic.children])
    .filter(({ id }) => sent.some((tag) => tag?.id === id))
  // If a topic and one of its subjects are both sent, the subject's name alone is stored.
  me.problems = chosen.filter(({ id }) => !chosen.some(({ parent_id }) => parent_id === id)).map(({ name }) => name)
  me.question = keepText(String(fields.question ?? '').slice(0, MOST_LETTERS))
  return done()
}
