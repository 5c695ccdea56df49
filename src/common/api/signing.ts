import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { hands } from './hands'

interface SignedRequestParts {
  headers: Record<'x-app-id' | 'x-version' | 'x-timestamp' | 'x-nonce' | 'x-signature', string>
  /** The signed text. It is sent as it stands: whoever encodes it again breaks the signature. */
  body: string
}

/** Proves to the service that a request comes from this app and that nobody has changed it on its way. */
export function generateSignature(data?: unknown): SignedRequestParts {
  const { appId, secretKey } = appConfig.config
  const device = deviceHeaders()
  const version = hands.session.versions
  const timestamp = String(Math.floor(Date.now() / 1000))
  const nonce = generateUniqueId()
  const body = data ? JSON.stringify(data, jsonSafeReplacer) : ''

  // The service joins the same values in the order of their names.
  const text = [
    `app_package=${device['x-app-package']}`,
    `appid=${appId}`,
    `body=${body}`,
    `client_type=${device['x-client-type']}`,
    `nonce=${nonce}`,
    `timestamp=${timestamp}`,
    `uid=${device['x-uid']}`,
    `version=${version}`,
  ].join('&')

  return {
    headers: {
      'x-app-id': appId,
      'x-version': version,
      'x-timestamp': timestamp,
      'x-nonce': nonce,
      'x-signature': bytesToHex(hmac(sha256, utf8ToBytes(secretKey), utf8ToBytes(text))),
    },
    body,
  }
}

/** Signed with every request and sent beside the signature. */
export const deviceHeaders = () => ({
  'x-uid': String(storage.get('Xuid') ?? ''),
  'x-client-type': String(hands.session.message_type),
  'x-app-package': hands.session.XAppPackage || appConfig.appPackage,
})

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'

export const generateUniqueId = () =>
  Array.from({ length: 12 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]).join('')

/** JSON knows no big integers: they travel as their digits. */
export const jsonSafeReplacer = (_key: string, value: unknown) => (typeof value === 'bigint' ? String(value) : value)
