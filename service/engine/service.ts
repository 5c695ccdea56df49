import type { IncomingHttpHeaders } from 'node:http'
import { type Gathered, gather } from './gather'
import { Rules } from './rules'
import type { Sessions } from './sessions'
import type { Sockets } from './sockets'
import type { Reach, Subject, Upload } from './subject'
import { Timers } from './timers'
import type { World } from './world'

/** One running service. Scenes replace its world; all else stays. */
export interface Service {
  subjects: Gathered
  world: World
  sessions: Sessions
  sockets: Sockets
  timers: Timers
  rules: Rules
  /** What people sent, by the path under which it is served. */
  uploads: Map<string, Upload>
  requests: SeenRequest[]
  /** Paths that were asked for and are not written yet. */
  gaps: Set<string>
}

interface SeenRequest {
  path: string
  method: string
  headers: IncomingHttpHeaders
  body: string
  signed: boolean
  at: number
}

export function createService(all: Record<string, Subject>, sessions: Sessions, sockets: Sockets): Service {
  const subjects = gather(all)
  return {
    subjects,
    world: subjects.freshWorld(),
    sessions,
    sockets,
    timers: new Timers(),
    rules: new Rules(),
    uploads: new Map(),
    requests: [],
    gaps: new Set(),
  }
}

export const reachOf = ({ world, sockets, timers }: Service): Reach => ({
  world,
  send: (to, frame) => sockets.send(to, frame),
  isOnline: (id) => sockets.reaches(id),
  after: (ms, act) => timers.after(ms, act),
})
