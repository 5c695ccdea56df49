import { ref } from 'vue'

const imageHost = ref('')

/** Where the pictures that texts name by path alone lie. */
export function setImageHost(host: string) {
  imageHost.value = host
}

/** The whole address of a picture in a text; nothing unless it is http or https. */
export function pictureAddress(source: string) {
  try {
    const address = new URL(source, hostUrl())
    return /^https?:$/.test(address.protocol) ? address : undefined
  } catch {
    return undefined
  }
}

/** Nowhere in the app can more be typed. What is longer was made to freeze the phones of others. */
export const MOST_TYPED = 5000

const NAMED: Record<string, string> = { lt: '<', gt: '>', quot: '"', amp: '&', apos: "'" }

/**
 * What a person typed, from the form in which it is kept: emoji as numeric entities, some signs as named ones.
 * Each is read once, so that a typed "&lt;" stays what it is. The result is text, never markup.
 */
export function toPlainText(text: string) {
  return text.replace(/&(?:(lt|gt|quot|amp|apos)|#(\d{1,7})|#x([\da-f]{1,6}));/gi, (typed, name, decimal, hex) => {
    if (name) return NAMED[name.toLowerCase()]
    const code = decimal ? Number(decimal) : Number.parseInt(hex, 16)
    return code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : typed
  })
}

/** A person's text for the screen: text pieces, and the small pictures that lie on the image host. */
export function readPersonText(text: string): (string | { picture: string })[] {
  return toPlainText(text)
    .slice(0, MOST_TYPED)
    .split(/(<img\s[^<>]*>)/i)
    .filter((piece) => piece !== '')
    .map((piece) => {
      const source = /^<img\s(?:[^<>]*\s)?src\s*=\s*(["'])(\/[^"']*|https?:[^"']*)\1/i.exec(piece)?.[2]
      const address = source && pictureAddress(source)
      return address && address.origin === hostUrl().origin ? { picture: address.href } : piece
    })
}

const hostUrl = () => new URL(imageHost.value, location.origin)
