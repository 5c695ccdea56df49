import { done, type Subject } from '../engine/subject'
import { groups } from './questions'

const all = Object.values(groups).flat()
/** The place in all groups together is a question's id. */
const toRows = (questions: [string, string][]) =>
  questions.map((question) => ({ id: all.indexOf(question) + 1, title: question[0] }))

/** What people ask again and again, with its answers. */
export const help: Subject = {
  paths: {
    'about/Problem/getList': () =>
      done(Object.fromEntries(Object.entries(groups).map(([name, questions]) => [name, toRows(questions)]))),
    'about/Problem/detail': ({ fields }) => {
      const answer = all[Number(fields.id) - 1]?.[1]
      return done(answer ? { content: answer } : {})
    },
  },
}
