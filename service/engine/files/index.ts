import { readFileSync } from 'node:fs'
import type { ServerResponse } from 'node:http'
import type { Received } from '../http'
import type { Service } from '../service'
import { drawPicture } from './picture'
import { tone } from './tone'

/**
 * Files under `/static/` and `/uploads/`: what was sent or written, else a film, a tone or a picture made for the path.
 */
export function serveFile({ uploads }: Service, { path, query, headers }: Received, response: ServerResponse) {
  const { type, bytes } = uploads.get(path) ?? make(path, query.toString(), headers.host)
  const common = {
    'content-type': type,
    'accept-ranges': 'bytes',
    'access-control-allow-origin': '*',
    'cache-control': 'max-age=3600',
    // They lie on the app's own host here, and people have sent some of them (docs/serving.md).
    'content-security-policy': 'sandbox',
  }
  const range = headers.range?.match(/^bytes=(\d+)-(\d*)$/)
  if (!range) return response.writeHead(200, { ...common, 'content-length': bytes.length }).end(bytes)
  const start = Number(range[1])
  const end = Math.min(range[2] ? Number(range[2]) : bytes.length, bytes.length - 1)
  if (start > end) return response.writeHead(416, { 'content-range': `bytes */${bytes.length}` }).end()
  response.writeHead(206, { ...common, 'content-range': `bytes ${start}-${end}/${bytes.length}` })
  response.end(bytes.subarray(start, end + 1))
}

/** Six seconds with picture and sound, which one can move about in. */
const film = readFileSync(new URL('film.webm', import.meta.url))
/** What the service's editors write. */
const documents: Record<string, Buffer> = {
  '/static/2025/02/20/train.json': readFileSync(new URL('train.json', import.meta.url)),
}

function make(path: string, query: string, host?: string) {
  if (documents[path]) return { type: 'application/json', bytes: documents[path] }
  if (/\.(mp4|webm|mov)$/i.test(path)) return { type: 'video/webm', bytes: film }
  return /\.(mp3|wav|m4a|aac|amr|ogg)$/i.test(path)
    ? { type: 'audio/wav', bytes: tone }
    : { type: 'image/svg+xml', bytes: Buffer.from(drawPicture(path, query, host)) }
}
