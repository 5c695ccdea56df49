import { tellFailure } from '@/common/api/success'
import { expectReturnTo } from '@/platform/pages/history'
import { pages } from '@/platform/pages/stack'
import type { Outcome } from '.'

/** On a weak network the provider's page takes this long to open. */
const LONGEST_WAY_MS = 30_000

/**
 * Leaves for a provider's page, which later opens the app anew. So this only ends if the window does not get away, if a
 * back calls it back, or if the browser brings this page back just as it was.
 */
export async function goElsewhere(go: (() => void) | undefined): Promise<Outcome> {
  if (!go) {
    tellFailure(false)
    return 'unsent'
  }
  expectReturnTo(pages.top?.url ?? '')
  go()
  await new Promise((resolve) => {
    setTimeout(resolve, LONGEST_WAY_MS)
    addEventListener('pageshow', resolve, { once: true })
    addEventListener('hashchange', resolve, { once: true })
  })
  return 'returned'
}

/** Nothing when the address leads to no page of the web. */
export function wayTo(address: string, how: 'assign' | 'replace' = 'assign') {
  const url = toWebAddress(address)
  return url ? () => location[how](url) : undefined
}

/** The same with a form that the service has filled in. Only its fields are taken: what else it holds stays outside. */
export function wayByForm(markup: string) {
  const sent = new DOMParser().parseFromString(markup, 'text/html').forms[0]
  const action = toWebAddress(sent?.getAttribute('action') ?? '')
  if (!sent || !action) return
  const form = document.createElement('form')
  Object.assign(form, { action, method: sent.method, hidden: true })
  for (const [name, value] of new FormData(sent)) {
    const field = Object.assign(document.createElement('input'), { type: 'hidden', name, value: String(value) })
    form.append(field)
  }
  return () => {
    document.body.append(form)
    // A field may be called "submit".
    HTMLFormElement.prototype.submit.call(form)
    form.remove()
  }
}

function toWebAddress(address: string) {
  // Unlike a URL, a link takes any text.
  const { protocol, href } = Object.assign(document.createElement('a'), { href: address })
  return address && /^https?:$/.test(protocol) ? href : undefined
}
