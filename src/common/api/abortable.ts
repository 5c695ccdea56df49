import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import type { Asked, Operation } from './endpoint'
import { hands, sessionToken } from './hands'
import { hasNewSession, type Road, settle, showNote, showSignedInElsewhere, showStatus } from './outcome'
import { type Answer, inShape, toReply } from './reply'
import type { Shape, Shaped } from './shape'
import { deviceHeaders, generateSignature } from './signing'
import { type Transferred, transfer } from './transfer'

const TIMEOUT_MS = 10_000
const NOTICE_DELAY_MS = 1000

type Task = ReturnType<typeof transfer>

/** Every page's requests without a reply, failed ones included: their pages lack the data all the same. */
let pendingRequests: Task[] = []

/** What was asked for before its page could ask. */
let early: { path: string; key: string; task: Task } | undefined
const keyOf = (fields: unknown) => JSON.stringify([hands.session.token, fields])

/** Asks for what the first page is going to ask for, while the files of that page are still on their way. */
export function askEarly<Fields>({ path }: Operation<Fields>, fields: Fields) {
  const task = send(path, fields)
  task.reply.catch(() => {})
  early = { path, key: keyOf(fields), task }
}

/** The page asks. Whatever it wants later, or in another way, is asked for anew. */
function takeEarly(path: string, fields: unknown) {
  if (early?.path !== path) return
  const { key, task } = early
  early = undefined
  if (key === keyOf(fields)) return task
}

function send(path: string, fields: unknown) {
  const { token } = hands.session
  const { headers, body } = generateSignature(fields)
  return transfer(appConfig.apiUrl + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers, authorization: token, token, ...deviceHeaders() },
    body: body || undefined,
    timeoutMs: TIMEOUT_MS,
  })
}

/** For what a tab page loads: left early, it ends unheard. */
export async function InitialRequest<Fields, const S extends Shape | undefined = undefined>(
  { path }: Operation<Fields>,
  ...[fields, shape]: Asked<Fields, S>
): Promise<Answer<Shaped<S>>> {
  const session = sessionToken()
  const page = hands.pages.top
  const task = takeEarly(path, fields) ?? send(path, fields)
  pendingRequests.push(task)

  const { status, body: answer } = await task.reply.catch((): Partial<Transferred> => ({}))
  if (status !== undefined) pendingRequests = pendingRequests.filter((pending) => pending !== task)
  const reply = toReply(answer)
  if (reply && status !== 503) return inShape(settle(reply, session, road), shape)
  showStatus(status)
  if (page) page.isPulledDown.value = false
  return null
}

/** A page leaves: everything pending ends, and its next show learns from the count whether to load again. */
export function cancelRequest(tag: string) {
  storage.set(`requestQueue_${tag}`, pendingRequests.length)
  for (const task of pendingRequests) task.abort()
  pendingRequests = []
}

let noticeTimer: ReturnType<typeof setTimeout> | undefined

const road: Road = {
  refused({ msg }) {
    showNote(msg)
    return false
  },
  signedInElsewhere(msg, session) {
    clearTimeout(noticeTimer)
    noticeTimer = setTimeout(() => {
      if (!hands.store.is_tokenPop && !hasNewSession(session)) showSignedInElsewhere(msg)
    }, NOTICE_DELAY_MS)
  },
}
