import { usePage } from '@/platform/pages/page'

/**
 * "Toast, then leave": the navigation happens only while the own page is still on top.
 * Await it inside a `useOneAtATime` action and the button stays busy until the page has gone.
 */
export function useLeaveLater() {
  const page = usePage()
  let latest = 0

  return async function leaveLater(go: () => unknown, ms = 1000) {
    const own = ++latest
    await new Promise((done) => setTimeout(done, ms))
    if (own === latest && page.isTop()) await go()
  }
}
