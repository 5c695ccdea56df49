import { type Shaped, shape } from '@/common/api/shape'

const Problem = { id: 'id', name: 'text', parent_id: 'value', sort: 'count', is_system: 'value' } as const

/** What people need help with, in two levels. */
export const Topic = shape({ ...Problem, icon: 'text?', children: [Problem] })
export type Topic = Shaped<typeof Topic>

/** The chosen topics and in each the chosen problems, as they were chosen. A topic may be chosen for itself. */
export type Choice = { id: number; children: number[] }[]

const MOST = 5

/** A topic counts for itself only while none of its problems is chosen. */
const countOf = (choice: Choice) => choice.reduce((sum, { children }) => sum + (children.length || 1), 0)

/** Nothing when that would be too many. */
const within = (choice: Choice) => (countOf(choice) > MOST ? undefined : choice)

export function toggleTopic(choice: Choice, id: number) {
  const others = choice.filter((topic) => topic.id !== id)
  return others.length < choice.length ? others : within([...choice, { id, children: [] }])
}

/** Chooses a problem, or takes it back. Choosing chooses its topic, too, which then stays. */
export function toggleProblem(choice: Choice, topicId: number, id: number) {
  const topic = choice.find((one) => one.id === topicId) ?? { id: topicId, children: [] }
  const others = topic.children.filter((child) => child !== id)
  const isRemoved = others.length < topic.children.length
  const changed = { ...topic, children: isRemoved ? others : [...others, id] }
  const next = choice.includes(topic) ? choice.map((one) => (one === topic ? changed : one)) : [...choice, changed]
  return isRemoved ? next : within(next)
}

/** What counts, by name: problems by the order of their topics, then the topics that stand for themselves. */
export function shownIn(choice: Choice, topics: Topic[]) {
  const found = findIn(choice, topics)
  const byTopic = found.filter(({ problems }) => problems.length).sort((one, other) => one.topic.id - other.topic.id)
  const alone = found.filter(({ problems }) => !problems.length)
  return [...byTopic.flatMap(({ problems }) => problems), ...alone.map(({ topic }) => topic)]
}

/** As the service takes it: each topic, followed by its problems. */
export const tagsOf = (choice: Choice, topics: Topic[]) =>
  findIn(choice, topics).flatMap(({ topic, problems }, place) => [
    { ...asTag(topic, place), children: [] },
    ...problems.map(asTag),
  ])

const asTag = ({ id, name, parent_id, sort, is_system }: Topic, place: number) => ({
  id,
  name,
  parent_id,
  sort: sort || place + 1,
  is_system,
})

/** Drops topics that the service no longer offers: people could not see them, nor take them back. */
export const offeredOf = (choice: Choice, topics: Topic[]): Choice =>
  findIn(choice, topics).map(({ topic, problems }) => ({ id: topic.id, children: problems.map(({ id }) => id) }))

/** What the service does not offer any more is left out. */
function findIn(choice: Choice, topics: Topic[]) {
  return choice.flatMap(({ id, children }) => {
    const topic = topics.find((one) => one.id === id)
    const problems = children.flatMap((child) => topic?.children?.find((one) => one.id === child) ?? [])
    return topic ? [{ topic, problems }] : []
  })
}
