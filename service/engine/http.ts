import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import { readForm } from './form'
import type { Upload } from './subject'

export interface Received {
  path: string
  query: URLSearchParams
  method: string
  headers: IncomingHttpHeaders
  body: Buffer
}

/** More than any phone sends at once. */
const LARGEST_BODY = 20 * 1024 ** 2

/** Nothing when the body is too large; then it has been read to its end, so that the sender hears the answer. */
export async function receive(request: IncomingMessage): Promise<Received | undefined> {
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
  const parts: Buffer[] = []
  let size = 0
  for await (const part of request) {
    size += part.length
    if (size <= LARGEST_BODY) parts.push(part)
    else parts.length = 0
  }
  if (size > LARGEST_BODY) return
  return {
    path: decode(pathname),
    query: searchParams,
    method: request.method ?? 'GET',
    headers: request.headers,
    body: Buffer.concat(parts),
  }
}

interface Fields {
  fields: Record<string, unknown>
  file?: Upload
  /** Forms and queries are not signed; an empty record stands for them. */
  signedBody: string
}

export function readFields({ method, headers, query, body }: Received): Fields {
  if (method === 'GET') return { fields: Object.fromEntries(query), signedBody: '{}' }
  const boundary = headers['content-type']?.match(/^multipart\/form-data.*boundary="?([^";]+)/)?.[1]
  if (boundary) return { ...readForm(body, boundary), signedBody: '{}' }
  return { fields: parseRecord(body.toString()), signedBody: body.toString() }
}

export function parseRecord(text: string): Record<string, unknown> {
  try {
    const value = JSON.parse(text)
    return typeof value === 'object' && value !== null ? value : {}
  } catch {
    return {}
  }
}

export function sendJson(response: ServerResponse, status: number, value: unknown) {
  const text = JSON.stringify(value)
  response.writeHead(status, { 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' })
  response.end(text)
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}
