import type { Call } from '../area'
import { freshWorld } from '../world'
import { areas } from '.'

/** A fresh world to ask in tests: as a person of the cast, or as a visitor (0). Pushed frames are kept. */
export function ask() {
  const world = freshWorld()
  const frames: [to: number, frame: object][] = []
  const call = (me: number, path: string, fields: Record<string, unknown> = {}) => {
    const send = (to: number, frame: object) => frames.push([to, frame])
    const signIn = ({ id }: { id: number }) => `token of ${id}`
    // biome-ignore lint/suspicious/noExplicitAny: each test reads members of its own
    return areas[path]({ fields, me: world.people[me], world, send, signIn } as unknown as Call) as any
  }
  return Object.assign(call, { world, frames })
}
