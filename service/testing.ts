import { createService, reachOf } from './engine/service'
import { Sessions } from './engine/sessions'
import type { Sockets } from './engine/sockets'
import type { Call, Subject } from './engine/subject'
import { subjects } from './subjects'

/**
 * A fresh world to ask in tests: as a person of the cast, or as a visitor (0). Pushed frames are kept.
 * Everybody is online, except whoever is put into `offline`.
 * Files under `/uploads/` are kept. `more` are subjects that only the test knows.
 */
export function ask(scene = '', more: Record<string, Subject> = {}) {
  const frames: [to: number, frame: object | string][] = []
  const offline = new Set<number>()
  const sockets = {
    send: (to: number, frame: object | string) => frames.push([to, frame]),
    reaches: (id: number) => !offline.has(id),
  } as unknown as Sockets
  const service = createService({ ...subjects, ...more }, new Sessions(), sockets)
  const { paths, controls, freshWorld } = service.subjects
  const world = scene ? freshWorld(scene) : service.world
  service.world = world
  const signIn = ({ id }: { id: number }) => `token of ${id}`
  const isKept = (address: string) => address.startsWith('/uploads/')
  const call = (me: number, path: string, fields: Record<string, unknown> = {}) =>
    // biome-ignore lint/suspicious/noExplicitAny: each test reads members of its own
    paths[path]({ ...reachOf(service), fields, me: world.people[me], signIn, isKept } as unknown as Call) as any
  const control = (name: string, fields: object) => controls[name](service, fields)
  return Object.assign(call, { world, frames, offline, control, reach: reachOf(service) })
}
