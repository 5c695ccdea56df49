import { merge } from './merge'
import type { Rule } from './rules'
import type { Control } from './subject'
import type { World } from './world'

/** What one can ask of any service from outside, beside the controls of its subjects. */
export const controls: Record<string, Control> = {
  scene(service, { name, set = {} }) {
    service.world = merge(service.subjects.freshWorld(name), set) as World
    service.timers.clear()
    return {}
  },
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

/** The part of the world that a path such as `people.15.coins` names. */
const look = (world: World, path: string): unknown =>
  path
    .split('.')
    .filter(Boolean)
    .reduce<unknown>((part, name) => (part as Record<string, unknown> | undefined)?.[name], world)
