import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { hands, sessionToken } from './hands'
import { hasNewSession, type Road, settle, showNote, showSignedInElsewhere, showStatus } from './outcome'
import type { Answer, Reply } from './reply'
import { deviceHeaders, generateSignature } from './signing'
import { type Transferred, transfer } from './transfer'

const TIMEOUT_MS = 10_000
const NOTICE_DELAY_MS = 1000

interface Task {
  abort(): void
}

/** Every page's requests without a reply, failed ones included: their pages lack the data all the same. */
let pendingRequests: Task[] = []

/** For what a tab page loads: left early, it ends. Rejects when the transfer fails. */
export async function InitialRequest<Data>(path: string, data?: object, method = 'POST'): Promise<Answer<Data>> {
  const session = sessionToken()
  const { token } = hands.session
  const page = hands.pages.top
  const { headers, body } = generateSignature(data)
  const task = transfer(appConfig.apiUrl + path, {
    method,
    headers: { 'content-type': 'application/json', ...headers, authorization: token, token, ...deviceHeaders() },
    body: body || undefined,
    timeoutMs: TIMEOUT_MS,
  })
  pendingRequests.push(task)

  let reply: Partial<Transferred> = {}
  try {
    reply = await task.reply
    pendingRequests = pendingRequests.filter((pending) => pending !== task)
    if (reply.body === undefined && reply.status !== 503) throw new Error('The reply is empty')
  } catch (error) {
    showStatus(reply.status)
    if (page) page.isPulledDown.value = false
    throw error
  }
  if (reply.status === 503) {
    showStatus(reply.status)
    return false
  }
  return settle(reply.body as Reply, session, road) as Answer<Data>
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
