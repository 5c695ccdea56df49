import { vi } from 'vitest'
import { setupHttpClient } from '@/common/api/client'
import type { Hands } from '@/common/api/hands'
import type { Reply } from '@/common/api/reply'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'

interface Sent {
  /** Without the prefix that all paths share. */
  path: string
  url: string
  method: string
  headers: Record<string, string>
  /** The text as it was sent; empty for a form. */
  body: string
  // biome-ignore lint/suspicious/noExplicitAny: a test knows what it sent
  fields: any
  /** Uploads only: a further part of the file has gone. */
  moves?(): void
}

type Answer = Partial<Reply> | Response
type Answers = Record<string, Answer | ((sent: Sent) => Answer | Promise<Answer>)>

let lasting = {}

/** Nothing is answered any more: who still waits when a test ends must not go on in the next one. */
export function fallSilent() {
  lasting = {}
}

/**
 * Stands at the other end of the network, answers by path (code 1 unless told otherwise) and keeps what was sent.
 * `asked` gives the fields of every request to a path. Requests know the real session, store and page stack unless they
 * are handed others.
 */
export function fakeService(answers: Answers = {}, hands: Partial<Hands> = {}) {
  const sent: Sent[] = []
  const own = lasting

  async function answer(request: Omit<Sent, 'path'>) {
    const path = new URL(request.url).pathname.replace('/api/v1/', '')
    sent.push({ path, ...request })
    const given = answers[path] ?? {}
    const reply = typeof given === 'function' ? await given({ path, ...request }) : given
    if (own !== lasting) await new Promise(() => {})
    if (reply instanceof Response) return reply
    const text = JSON.stringify({ code: 1, msg: '', data: {}, ...reply })
    return { status: 200, text: async () => text }
  }

  vi.stubGlobal('fetch', (url: string, init: RequestInit & { body?: string }) => {
    const { method = 'GET', headers, body = '', signal } = init
    return Promise.race([
      answer({ url, method, headers: headers as Sent['headers'], body, fields: body && JSON.parse(body) }),
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
    ])
  })

  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      url = ''
      headers: Record<string, string> = {}
      upload = { onprogress() {} }
      status = 0
      responseText = ''
      onload() {}
      onloadend() {}
      open(_: string, url: string) {
        this.url = url
      }
      setRequestHeader(name: string, value: string) {
        this.headers[name] = value
      }
      async send(content: FormData | string) {
        const { url, headers } = this
        const moves = () => this.upload.onprogress()
        const sent =
          typeof content === 'string'
            ? { body: content, fields: JSON.parse(content) }
            : { body: '', fields: Object.fromEntries(content) }
        const reply = await answer({ url, method: 'POST', headers, ...sent, moves })
        this.status = reply.status
        this.responseText = await reply.text()
        this.onload()
        this.onloadend()
      }
      abort() {
        this.onloadend()
      }
    },
  )

  setupHttpClient({ session: $user, store: $store, pages, ...hands })
  const asked = (path: string) => sent.filter((request) => request.path === path).map(({ fields }) => fields)
  return { sent, asked, answers }
}
