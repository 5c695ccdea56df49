import { storage } from '@/platform/storage'
import { send, type Task, takeEarly } from './early'
import type { Asked, Operation } from './endpoint'
import { hands, sessionToken } from './hands'
import { hasNewSession, type Road, settle, showNote, showSignedInElsewhere, showStatus } from './outcome'
import { type Answer, inShape, toReply } from './reply'
import type { Shape, Shaped } from './shape'
import type { Transferred } from './transfer'

const NOTICE_DELAY_MS = 1000

/** Requests of all pages that got no reply, failed ones included: in both cases their page lacks the data. */
let pendingRequests: Task[] = []

/** A request for a tab page. It is cut off when the person leaves the tab. */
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

/** The person leaves a tab: cuts off what is pending. From the count its next show learns whether to load again. */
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
