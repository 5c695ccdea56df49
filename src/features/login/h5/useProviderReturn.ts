import { ref } from 'vue'
import type { Answer } from '@/common/api/reply'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import type { Login } from '@/common/user/types'
import { readLogin, useLogin } from '@/features/login/useLogin'
import { showLoading, showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'
import { type Address, pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { comeBack, type Journey } from './journey'

export interface Road {
  /** Hands the provider's code to the service. */
  ask(fields: ReturnType<typeof describeReturn>, journey: Journey): Promise<Answer<Login>>
  /** How long somebody whose account is blocked stays here to read why. */
  blockedMs: number
  /** Leads home instead of to where the log-in was asked for. */
  endsAtHome?: boolean
}

/** The browser is back from a provider with a code: it becomes a session, once. */
export function useProviderReturn({ ask, blockedMs, endsAtHome }: Road) {
  const { completeProviderLogin } = useLogin()
  const leaveLater = useLeaveLater()
  const hasFailed = ref(false)

  onLoad(async ({ code, state }) => {
    const journey = comeBack(state)
    hasFailed.value = !code || !journey || !(await enter(code, journey))
  })

  async function enter(code: string, journey: Journey) {
    const endLoading = showLoading('正在登录', { mask: true })
    let isBlocked = false
    const asking = ask(describeReturn(code, journey), journey).finally(endLoading)
    const login = await readLogin(asking, (reason) => {
      isBlocked = true
      showToast(reason)
      // The home tab shows the reason once more.
      storage.set('uToast', reason)
      leaveLater(openLogin, blockedMs)
    })
    if (login) {
      const target = (!endsAtHome && journey.from) || 'pages/home/home'
      await completeProviderLogin(login.data, {
        pay_openid: login.data.openid ?? '',
        isInBrowser: true,
        leave: () => pages.relaunch(target as Address),
      })
    }
    return isBlocked || login !== false
  }

  return { hasFailed, openLogin }
}

const openLogin = () => pages.relaunch('pages/login/login')

const describeReturn = (code: string, { source_channel, click_id }: Journey) => ({
  code,
  invite_code: storage.get('sharecode') ?? '',
  source_channel,
  click_id,
})
