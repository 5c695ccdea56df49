import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { setBaseUrl } from '@/common/tools/addresses'
import { app } from '@/platform/app'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { setOut } from './h5/journey'

const LONGEST_WAY_MS = 10_000

/** In a browser a log-in with WeChat or QQ leaves for the provider's page, which comes back to one of `h5/`. */
export function useWebProviders(mayEnter: () => boolean) {
  const page = usePage()

  async function leaveForQq() {
    if (mayEnter()) await leaveFor(api.POSTQQCODER({ param: setOut() }, { url: 'text!' }))
  }

  async function leaveForWechat() {
    if (!mayEnter()) return
    if (app.isDesktop && !app.insideWechat) return pages.push('pages/login/h5/scanlogin', { state: setOut() })
    const scope = app.insideWechat ? 'snsapi_base' : 'snsapi_userinfo'
    const url = setBaseUrl('/pages/login/h5/wxlogin')
    await leaveFor(api.POSTWECHACODE({ url, scope, state: setOut(scope) }, { url: 'text!' }))
  }

  /** Ends only if the browser does not get away: until then the button stays busy. */
  async function leaveFor(address: Promise<Answer<{ url: string }>>) {
    const reply = await address
    if (!page.isTop()) return
    if (!reply) return tellFailure(reply)
    const url = reply.data?.url
    if (!url || !/^https?:$/.test(new URL(url, location.href).protocol)) return showToast(reply.msg)
    location.assign(url)
    await new Promise((resolve) => {
      setTimeout(resolve, LONGEST_WAY_MS)
      // A person who goes back in the browser finds this page as they left it, but may have logged in meanwhile.
      addEventListener('pageshow', () => (storage.get('token') ? app.restart() : resolve(undefined)), { once: true })
    })
  }

  return { leaveForQq, leaveForWechat }
}
