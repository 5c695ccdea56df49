import { gather } from './engine/gather'
import type { Call } from './engine/subject'
import { subjects } from './subjects'

const { freshWorld, paths } = gather(subjects)

/** A fresh world to ask in tests: as a person of the cast, or as a visitor (0). Pushed frames are kept. */
export function ask(scene?: string) {
  const world = freshWorld(scene)
  const frames: [to: number, frame: object][] = []
  const call = (me: number, path: string, fields: Record<string, unknown> = {}) => {
    const send = (to: number, frame: object) => frames.push([to, frame])
    const signIn = ({ id }: { id: number }) => `token of ${id}`
    // biome-ignore lint/suspicious/noExplicitAny: each test reads members of its own
    return paths[path]({ fields, me: world.people[me], world, send, signIn } as unknown as Call) as any
  }
  return Object.assign(call, { world, frames })
}
