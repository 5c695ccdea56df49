import type { IncomingHttpHeaders } from 'node:http'
import type { Upload } from './area'
import { Rules } from './rules'
import type { Sessions } from './sessions'
import type { Sockets } from './sockets'
import { freshWorld, type World } from './world'

/** One running service. Scenes replace its world; all else stays. */
export interface Service {
  world: World
  sessions: Sessions
  sockets: Sockets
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

export const createService = (sessions: Sessions, sockets: Sockets): Service => ({
  world: freshWorld(),
  sessions,
  sockets,
  rules: new Rules(),
  uploads: new Map(),
  requests: [],
  gaps: new Set(),
})
