import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { Reply } from '@/common/api/reply'
import { type Received, readFields } from './http'
import { merge } from './merge'
import type { Rule } from './rules'
import { reachOf, type Service } from './service'
import { isSigned } from './signature'
import { type Call, done, refuse } from './subject'

const API = /^\/(api\/v1\/)?/

/** What goes back over the wire; `cut` ends the connection without a reply, `never` leaves it open. */
interface Outcome {
  status: number
  reply: Reply
  silence?: 'cut' | 'never'
}

export async function answerRequest(service: Service, request: Received): Promise<Outcome> {
  const { fields, file, signedBody } = readFields(request)
  const { path, method, headers } = request
  const signed = isSigned(headers, signedBody)
  // Whoever looks at a form finds its file under `uploads`.
  const body = file ? '' : request.body.toString()
  service.requests.push({ path, method, headers, body, signed, at: Date.now() })

  const rule = service.rules.take(path, fields)
  const asked = { path, headers, fields, file, signed }
  if (!rule) return answer(service, asked)
  const silence = rule.cut ? 'cut' : rule.never ? 'never' : undefined
  const own = silence && !rule.acts ? nothing : await answer(service, asked, isRefusal(rule))
  if (rule.delay) await wait(rule.delay)
  return { ...decide(own, rule), silence }
}

const nothing: Outcome = { status: 200, reply: refuse('') }

interface Asked extends Pick<Received, 'path' | 'headers'>, Pick<Call, 'fields' | 'file'> {
  signed: boolean
}

/** What the service itself says. `isTrial`: it says so, but nothing comes of it. */
async function answer(service: Service, asked: Asked, isTrial = false): Promise<Outcome> {
  const handler = service.subjects.paths[asked.path.replace(API, '')]
  if (!handler) {
    service.gaps.add(asked.path)
    return { status: 404, reply: refuse('接口不存在') }
  }
  const call = prepareCall(service, asked)
  const reply = findFault(service, asked) ?? (await handler(isTrial ? rehearse(service, call) : call))
  return { status: 200, reply }
}

/** What keeps a request from being heard at all. */
function findFault({ sessions }: Service, { path, headers, signed }: Asked): Reply | undefined {
  if (!signed && !path.startsWith('/cloud/')) {
    console.warn(`Wrong signature: ${path}`)
    return refuse('签名错误：请求未通过校验')
  }
  const token = String(headers.token ?? '')
  if (sessions.isReplaced(token)) return refuse('您的账号在另一端有登录过，需要重新登录', 409)
  if (token && !sessions.owner(token)) return refuse('登录已过期，请重新登录', 401)
}

function prepareCall(service: Service, { headers, fields, file }: Asked): Call {
  const { sessions, sockets, uploads, world } = service
  const token = String(headers.token ?? '')
  const id = sessions.owner(token)
  return {
    ...reachOf(service),
    fields,
    file,
    origin: `http://${headers.host}`,
    me: id ? world.people[id] : undefined,
    signIn(person) {
      const { token, earlier } = sessions.replace(person.id)
      if (earlier) sockets.kickOut(earlier)
      return token
    },
    signOut: () => sessions.end(token),
    keep(file, directory) {
      // A running number would tell who has sent the files before and after it.
      const url = `/uploads/${directory}/${randomUUID()}${extname(file.name)}`
      uploads.set(url, file)
      return url
    },
    isKept: (address) => uploads.has(address.replace(/^https?:\/\/[^/]+/, '')),
    isConnected: (clientId) => sockets.open.some((connection) => connection.client_id === clientId && connection.id),
  }
}

/** The same call in a copy of the world, where nobody hears of it. */
function rehearse({ sessions }: Service, call: Call): Call {
  const world = structuredClone(call.world)
  return {
    ...call,
    world,
    me: call.me && world.people[call.me.id],
    send() {},
    after() {},
    signIn: ({ id }) => sessions.token(id),
    signOut() {},
  }
}

/** A request that is made to fail must leave no trace in the world. */
const isRefusal = ({ status = 200, code = 1 }: Rule) => status >= 400 || code !== 1

/** A rule can also answer for a path that is not written yet; what it leaves open is a success then. */
function decide(own: Outcome, rule: Rule): Outcome {
  const isAnswered = ['code', 'data', 'merge'].some((member) => member in rule)
  const { status, reply } = isAnswered && own.status === 404 ? { status: 200, reply: done() } : own
  const data = 'data' in rule ? rule.data : reply.data
  return {
    status: rule.status ?? status,
    reply: {
      code: rule.code ?? reply.code,
      msg: rule.msg ?? reply.msg,
      data: 'merge' in rule ? merge(data, rule.merge) : data,
    },
  }
}
