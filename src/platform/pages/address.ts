import type { PagePath, PageQueries } from '@/platform/register'

export type Query = Record<string, string | number | undefined>
/** A registered path, or an address that the service sent, which begins with "/". */
export type Address = PagePath | `/${string}`

/** What this page takes; an address that the service sent takes anything. */
type QueryOf<To> = To extends keyof PageQueries ? PageQueries[To] : To extends PagePath ? Record<string, never> : Query
/** As the page finds it: whoever follows a link may have left out what need not be there. */
export type Read<Path> = {
  [Name in keyof QueryOf<Path>]: {} extends Pick<QueryOf<Path>, Name> ? string | undefined : string
}
export type Asked<To> = {} extends QueryOf<To> ? [query?: QueryOf<To>] : [query: QueryOf<To>]

/** The address of a page. Every value arrives as it went in, whatever characters it holds. */
export function pageAddress<To extends Address>(path: To, ...asked: Asked<To>) {
  const [query = {}] = asked as [Query?]
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  const start = path.startsWith('/') ? path : `/${path}`
  if (!pairs.length) return start
  return start + (start.includes('?') ? '&' : '?') + pairs.join('&')
}

export function parseAddress(url: string): { path: string; query: Record<string, string> } {
  const [path, rest] = splitOnce(url.replace(/^\//, ''), '?')
  const pairs = rest.split('&').filter(Boolean)
  return { path, query: Object.fromEntries(pairs.map((pair) => splitOnce(pair, '=').map(decode))) }
}

function splitOnce(text: string, mark: string): [string, string] {
  const place = text.indexOf(mark)
  return place < 0 ? [text, ''] : [text.slice(0, place), text.slice(place + 1)]
}

/** A bad percent code stays as it was written. */
function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
