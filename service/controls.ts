import { merge } from './merge'
import { asUser } from './people'
import type { Rule } from './rules'
import type { Service } from './service'
import { freshWorld, type World } from './world'

// biome-ignore lint/suspicious/noExplicitAny: every control reads fields of its own
type Control = (service: Service, fields: any) => object

/** What one can ask of the running service from outside: `POST /control/NAME` with a JSON record. */
export const controls: Record<string, Control> = {
  scene(service, { set = {} }) {
    service.world = merge(freshWorld(), set) as World
    return {}
  },
  login({ world, sessions }, { id }) {
    const person = world.people[id]
    if (!person) throw new UnknownError(`Nobody has the id ${id}`)
    return { token: sessions.token(person.id), user: asUser(person) }
  },
  code: ({ world }, { phone }) => ({ code: world.codes[phone] ?? '' }),
  reply({ rules }, { clear, ...rule }: Rule & { clear?: boolean }) {
    if (clear) rules.clear(rule.path)
    else rules.add({ ...rule, path: rule.path ?? '' })
    return {}
  },
  requests(service, { path = '', clear }) {
    const requests = service.requests.filter((request) => request.path.endsWith(path))
    if (clear) service.requests = service.requests.filter((request) => !requests.includes(request))
    return { requests }
  },
  switches({ world }, fields) {
    world.switches = merge(world.switches, fields) as World['switches']
    return {}
  },
  frame({ sockets }, { to, frame }) {
    sockets.send(Number(to), frame)
    return {}
  },
  sockets({ sockets }, { drop, refuse, closing }) {
    if (refuse !== undefined) sockets.refuses = refuse
    if (closing !== undefined) sockets.closingMs = closing
    if (drop) sockets.drop(drop === true ? true : Number(drop))
    const { open, attempts, frames } = sockets
    return { open, attempts, frames }
  },
  world: ({ world }, { path = '' }) => ({ value: look(world, path) }),
  gaps: ({ gaps }) => ({ paths: [...gaps] }),
}

export class UnknownError extends Error {}

/** The part of the world that a path such as `people.15.coins` names. */
const look = (world: World, path: string): unknown =>
  path
    .split('.')
    .filter(Boolean)
    .reduce<unknown>((part, name) => (part as Record<string, unknown> | undefined)?.[name], world)
