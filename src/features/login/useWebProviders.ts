import { api } from '@/common/api'
import { setBaseUrl } from '@/common/tools/addresses'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { setOut } from './h5/journey'

const LONGEST_WAY_MS = 10_000

/** In a browser a log-in with WeChat or QQ leaves for the provider's page, which comes back to one of `h5/`. */
export function useWebProviders(mayEnter: () => boolean) {
  async function leaveForQq() {
    if (!mayEnter()) return
    const reply = await api.POSTQQCODER({ param: setOut() }, { url: 'text' })
    if (reply) await leaveFor(reply.data?.url)
  }

  async function leaveForWechat() {
    if (!mayEnter()) return
    if (app.isDesktop && !app.insideWechat) return pages.push('pages/login/h5/scanlogin', { state: setOut() })
    const scope = app.insideWechat ? 'snsapi_base' : 'snsapi_userinfo'
    const reply = await api.POSTWECHACODE(
      { url: setBaseUrl('/pages/login/h5/wxlogin'), scope, state: setOut(scope) },
      { url: 'text' },
    )
    if (reply) await leaveFor(reply.data?.url)
  }

  return { leaveForQq, leaveForWechat }
}

/** Ends only if the browser does not get away: until then the button stays busy. */
async function leaveFor(url?: string) {
  if (!url || !/^https?:$/.test(new URL(url, location.href).protocol)) return
  location.assign(url)
  await new Promise((resolve) => {
    setTimeout(resolve, LONGEST_WAY_MS)
    // A person who goes back in the browser finds this page as they left it, but may have logged in meanwhile.
    addEventListener('pageshow', () => (storage.get('token') ? app.restart() : resolve(undefined)), { once: true })
  })
}
