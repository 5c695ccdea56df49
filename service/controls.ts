import { scenes } from './cast'
import { merge } from './merge'
import { asUser } from './people'
import type { Rule } from './rules'
import type { Service } from './service'
import { freshWorld, type World } from './world'

// biome-ignore lint/suspicious/noExplicitAny: every control reads fields of its own
type Control = (service: Service, fields: any) => object

/** What one can ask of the running service from outside: `POST /control/NAME` with a JSON record. */
export const controls: Record<string, Control> = {
  scene(service, { name, set = {} }) {
    const world = freshWorld()
    if (name) pick(scenes, name)(world)
    service.world = merge(world, set) as World
    return {}
  },
  login({ world, sessions }, { id }) {
    const person = pick(world.people, id)
    return { token: sessions.token(person.id), user: asUser(person) }
  },
  code: ({ world }, { phone }) => ({ code: world.codes[phone]?.code ?? '' }),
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
  settle({ world }, { order_sn, result }: { order_sn: string; result: World['payments'][string] }) {
    world.payments[order_sn] = result
    return {}
  },
  review({ world }, { kind, id, result, msg = '' }) {
    world.reviews.push({ kind, id, result, msg })
    return {}
  },
  world: ({ world }, { path = '' }) => ({ value: look(world, path) }),
  gaps: ({ gaps }) => ({ paths: [...gaps] }),
}

export class UnknownError extends Error {}

export function pick<Entry>(table: Record<string, Entry>, name: string | number): Entry {
  if (!Object.hasOwn(table, name)) throw new UnknownError(`There is no "${name}"`)
  return table[name]
}

/** The part of the world that a path such as `people.15.coins` names. */
const look = (world: World, path: string): unknown =>
  path
    .split('.')
    .filter(Boolean)
    .reduce<unknown>((part, name) => (part as Record<string, unknown> | undefined)?.[name], world)
