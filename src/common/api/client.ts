import { appConfig } from '@/settings'
import { takeEarly } from './early'
import { hands, sessionToken } from './hands'
import { ReplyCode, type Road, settle, showNote, showSignedInElsewhere, showStatus } from './outcome'
import { type Answer, type Reply, toReply } from './reply'
import { deviceHeaders, generateSignature } from './signing'
import { type Transferred, transfer, transferLarge } from './transfer'

export { setupHttpClient } from './hands'

export type Headers = Record<string, string>

export interface UploadOptions {
  /** The file itself, or its local address. */
  filePath: Blob | string
  /** The form field that carries the file. */
  name?: string
  formData?: Record<string, string | number>
  header?: Headers
}

export function postRequest(path: string, fields: unknown = {}, withToken = false): Promise<Answer> {
  const early = takeEarly(path, fields)
  if (early) return answer(path, early.reply)
  return postWithHeaders(path, fields, withToken ? tokenHeaders() : {})
}

export function postWithHeaders(path: string, fields: unknown, header: Headers): Promise<Answer> {
  const { headers, body } = sign(fields, { 'content-type': 'application/json', ...header })
  const { reply } = transfer(appConfig.apiUrl + path, {
    method: 'POST',
    headers,
    body,
    timeoutMs: appConfig.loadingTime,
  })
  return answer(path, reply, header.token)
}

/** The fields travel in the address, which is not signed. */
export function getRequest(path: string, fields: unknown = {}): Promise<Answer> {
  const query = new URLSearchParams(fields as Record<string, string>)
  const { headers } = sign({}, {})
  const url = `${appConfig.apiUrl}${path}?${query}`
  return answer(path, transfer(url, { method: 'GET', headers, timeoutMs: appConfig.loadingTime }).reply)
}

/** For fields that hold a whole picture. */
export function postLargeRequest(path: string, fields: unknown): Promise<Answer> {
  const { headers, body } = sign(fields, { 'content-type': 'application/json', ...tokenHeaders() })
  return answer(path, transferLarge(appConfig.apiUrl + path, body, headers, appConfig.loadingTime))
}

/** The form is not signed either. */
export function uploadRequest(path: string, options: UploadOptions, withToken = false): Promise<Answer> {
  const { headers } = sign({}, { ...options.header, ...(withToken && tokenHeaders()) })
  const reply = createForm(options).then((form) =>
    transferLarge(appConfig.apiUrl + path, form, headers, appConfig.loadingTime),
  )
  return answer(path, reply)
}

function tokenHeaders() {
  const token = sessionToken()
  return { token, authorization: token }
}

function sign(fields: unknown, header: Headers) {
  const { headers, body } = generateSignature(fields)
  return { headers: { ...deviceHeaders(), ...headers, ...header }, body }
}

/**
 * Never rejects: of what went wrong the person has been told what there is to tell. `session` is the token that the
 * request was sent with.
 */
async function answer(path: string, transferred: Promise<Transferred>, session = sessionToken()): Promise<Answer> {
  const { status, body } = await transferred.catch((): Partial<Transferred> => ({}))
  const reply = toReply(body, status)
  if (!reply) {
    showStatus(status)
    return null
  }
  if (hasLeft(path, reply)) return { ...reply, code: 1 }
  const isForCaller = reply.code === ReplyCode.Failed && callersReadRefusal.includes(path)
  return isForCaller ? reply : settle(reply, session, road)
}

const callersReadRefusal = ['/api/v1/order/Order/isOrder', '/api/v1/order/Order/reopen']

/** A log-out of a session that the service does not know any more has reached its end. */
const hasLeft = (path: string, { code }: Reply) =>
  path === '/api/v1/user/User/logout' && (code === ReplyCode.LoginRequired || code === ReplyCode.SessionInvalid)

const road: Road = {
  refused({ msg }) {
    if (msg) showNote(msg)
    return false
  },
  signedInElsewhere(msg) {
    if (hands.store.is_tokenPop) return
    // Without a text the person is signed out in silence. So are those after them, until the socket is bound again.
    if (msg === '') hands.store.is_tokenPop = true
    else showSignedInElsewhere(msg)
  },
  passed() {
    appConfig.loginModal = false
  },
}

async function createForm({ filePath, name = 'file', formData = {} }: UploadOptions) {
  const file = typeof filePath === 'string' ? await (await fetch(filePath)).blob() : filePath
  const form = new FormData()
  for (const [field, value] of Object.entries(formData)) form.append(field, String(value))
  form.append(name, file instanceof File ? file : new File([file], `file.${extensionOf(file)}`, { type: file.type }))
  return form
}

const extensionOf = ({ type }: Blob) => ({ 'image/jpeg': 'jpg', 'audio/mpeg': 'mp3' })[type] ?? type.split('/').pop()
