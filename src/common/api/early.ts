import { appConfig } from '@/settings'
import type { Operation } from './endpoint'
import { hands } from './hands'
import { deviceHeaders, generateSignature } from './signing'
import { transfer } from './transfer'

export type Task = ReturnType<typeof transfer>

const TIMEOUT_MS = 10_000
/** The files of a page may be on their way for long, or come only once the network is back. */
const FRESH_MS = 30_000

/** Requests that were sent before their page could ask, by path. Once a page has asked, its path has none any more. */
const early = new Map<string, { key: string; task: Task; askedAt: number } | undefined>()
const keyOf = (fields: unknown) => JSON.stringify([hands.session.token, fields])

/** Sends a request of the first page while that page's files are still on their way. */
export function askEarly<Fields>({ path }: Pick<Operation<Fields>, 'path'>, fields: Fields) {
  if (early.has(path)) return
  const task = send(path, fields)
  early.set(path, { key: keyOf(fields), task, askedAt: Date.now() })
  return task.reply.catch(() => {
    // The person has not seen this failure: the page sends the request itself.
    early.set(path, undefined)
    return undefined
  })
}

/** Gives a page the early answer to its request. With other fields, or at the second time, there is none. */
export function takeEarly(path: string, fields: unknown) {
  const asked = early.get(path)
  early.set(path, undefined)
  if (!asked || Date.now() - asked.askedAt > FRESH_MS) return
  if (asked.key === keyOf(fields)) return asked.task
}

/** With the token of the session, and never the stored one. */
export function send(path: string, fields: unknown) {
  const { token } = hands.session
  const { headers, body } = generateSignature(fields)
  return transfer(appConfig.apiUrl + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers, authorization: token, token, ...deviceHeaders() },
    body: body || undefined,
    timeoutMs: TIMEOUT_MS,
  })
}
