import type { Subject } from './subject'
import { UnknownError } from './unknown'
import type { World } from './world'

export type Gathered = ReturnType<typeof gather>

/** All subjects as one service. */
export function gather(subjects: Record<string, Subject>) {
  const all = Object.values(subjects)
  return {
    paths: join(subjects, ({ paths }) => paths),
    controls: join(subjects, ({ controls }) => controls),
    sites: join(subjects, ({ sites }) => sites),
    reviews: join(subjects, ({ reviews }) => reviews),
    payments: join(subjects, ({ payments }) => payments),
    freshWorld(scene?: string): World {
      const world = join(subjects, ({ tables }) => tables?.()) as unknown as World
      for (const { cast } of all) cast?.(world)
      const additions = all.flatMap(({ scenes }) => (scene && scenes?.[scene]) || [])
      if (scene && !additions.length) throw new UnknownError(`There is no scene "${scene}"`)
      for (const add of additions) add(world)
      // What the casts share with their modules must not change with this world.
      return structuredClone(world)
    },
  }
}

/** One table of what all subjects bring. A name that two of them use throws: one would silently hide the other. */
function join<Entry>(
  subjects: Record<string, Subject>,
  pickPart: (subject: Subject) => Record<string, Entry> | undefined,
): Record<string, Entry> {
  const joined: Record<string, Entry> = Object.create(null)
  const homes: Record<string, string> = Object.create(null)
  for (const [home, subject] of Object.entries(subjects)) {
    for (const [name, entry] of Object.entries(pickPart(subject) ?? {})) {
      if (name in homes) throw new Error(`${name} is written twice: in service/${homes[name]} and in service/${home}`)
      homes[name] = home
      joined[name] = entry
    }
  }
  return joined
}
