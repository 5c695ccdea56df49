import { ref } from 'vue'
import { api } from '@/common/api'
import { hasNewSession } from '@/common/api/outcome'
import type { Answer } from '@/common/api/reply'
import { $user } from '@/common/user'
import { Login } from '@/common/user/types'
import { onLoad } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { login } from '@/platform/vendors/login'
import { backUrl } from './backUrl'
import { describeClient } from './client'
import { readLogin, useLogin } from './useLogin'

/** Logging in with an account of WeChat, QQ or Apple that this phone knows. */
export function useProviders(mayEnter: () => boolean) {
  const { completeProviderLogin } = useLogin()
  const hasWechat = ref(false)
  const hasQq = ref(false)

  onLoad(async () => {
    hasWechat.value = await login.isAvailable('wechat')
    hasQq.value = await login.isAvailable('qq')
  })

  async function enter(asking: Promise<Answer<Login>>) {
    const reply = await readLogin(asking)
    if (!reply) return
    const pay_openid = reply.data.user.pay_openid ?? ''
    await completeProviderLogin(reply.data, { pay_openid, leave: backUrl })
  }

  const before = $user.token
  /** Nothing for somebody who has got in another way since the page was opened: a second session would end theirs. */
  async function unlessIn<Grant>(authorising: Promise<Grant>) {
    const grant = await authorising
    return hasNewSession(before) ? undefined : grant
  }

  /** A person who cancels, or a provider that fails, leaves the page as it was. */
  const ways = {
    async weixin() {
      const code = await unlessIn(login.wechat())
      if (!code) return
      await enter(api.POSTWECHAWXAPP({ code, invite_code: inviteCode(), ...(await describeClient()) }, Login))
    },
    async qq() {
      const granted = await unlessIn(login.qq())
      if (!granted) return
      await enter(api.POSTQQAUTHAPP({ ...granted, invite_code: inviteCode(), ...(await describeClient()) }, Login))
    },
    async apple() {
      const granted = await unlessIn(login.apple())
      if (!granted) return
      const { authorizationCode, identityToken, openId: user } = granted
      const { source_channel, XAppPackage: package_name } = $user
      const shown = { user, invite_code: inviteCode(), source_channel, package_name }
      $user.createFrontLog('客户端成功获取授权临时票据3', [shown])
      await enter(api.POSTAPPLEIDLOGIN({ authorizationCode, identityToken, ...shown }, Login))
    },
  }

  return {
    hasWechat,
    hasQq,
    async enterWith(provider: keyof typeof ways) {
      if (mayEnter()) await ways[provider]()
    },
  }
}

const inviteCode = () => storage.get('sharecode') ?? ''
