/*
 * Checks a request's HMAC-SHA256 signature against the key that belongs to its app id. Ids and
 * keys are read once, when the module loads, so a changed settings file counts only after a
 * restart.
 */
import { createHmac, timingSafeEqual } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { IncomingHttpHeaders } from 'node:http'
import { parseEnv } from 'node:util'

const settings = parseEnv(readFileSync(new URL('../../.env.standin', import.meta.url), 'utf8'))
const keys = new Map([[settings.VITE_APP_ID, settings.VITE_SECRET_KEY]])

/** Whether the request was signed by a build that knows the key. `body` is the text that was signed. */
export function isSigned(headers: IncomingHttpHeaders, body: string): boolean {
  const key = keys.get(String(headers['x-app-id']))
  if (!key) return false
  // Names and their order are part of what is signed, so neither can change here alone. A header
  // that is absent still takes its place, as in `uid=`.
  const text = [
    ['app_package', headers['x-app-package']],
    ['appid', headers['x-app-id']],
    ['body', body],
    ['client_type', headers['x-client-type']],
    ['nonce', headers['x-nonce']],
    ['timestamp', headers['x-timestamp']],
    ['uid', headers['x-uid']],
    ['version', headers['x-version']],
  ]
    .map(([name, value = '']) => `${name}=${value}`)
    .join('&')
  // Lower-case hex: the same signature in capitals does not match.
  const expected = createHmac('sha256', key).update(text).digest('hex')
  const given = String(headers['x-signature'])
  return given.length === expected.length && timingSafeEqual(Buffer.from(given), Buffer.from(expected))
}
