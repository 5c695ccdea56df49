import { ref } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { $user } from '@/common/user'
import { Login } from '@/common/user/types'
import { onLoad } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { login } from '@/platform/vendors/login'
import { backUrl } from './backUrl'
import { describeClient } from './client'
import { useLogin } from './useLogin'

/** Logging in with an account of WeChat, QQ or Apple that this phone knows. */
export function useProviders(mayEnter: () => boolean) {
  const { begin, readLogin, completeProviderLogin } = useLogin()
  const hasWechat = ref(false)
  const hasQq = ref(false)

  onLoad(async () => {
    hasWechat.value = await login.isAvailable('wechat')
    hasQq.value = await login.isAvailable('qq')
  })

  /** A person who cancels, or a provider that fails, leaves the page as it was. */
  async function enter(authorise: () => Promise<Answer<Login> | undefined>) {
    if (!mayEnter()) return
    begin()
    const reply = await authorise()
    const entry = reply !== undefined && readLogin(reply)
    if (entry) await completeProviderLogin(entry, { pay_openid: entry.user.pay_openid ?? '', leave: backUrl })
  }

  const ways = {
    async weixin() {
      const code = await login.wechat()
      return code
        ? api.POSTWECHAWXAPP({ code, invite_code: inviteCode(), ...(await describeClient()) }, Login)
        : undefined
    },
    async qq() {
      const granted = await login.qq()
      return granted && api.POSTQQAUTHAPP({ ...granted, invite_code: inviteCode(), ...(await describeClient()) }, Login)
    },
    async apple() {
      const granted = await login.apple()
      if (!granted) return
      const { authorizationCode, identityToken, openId: user } = granted
      const { source_channel, XAppPackage: package_name } = $user
      const shown = { user, invite_code: inviteCode(), source_channel, package_name }
      $user.createFrontLog('客户端成功获取授权临时票据3', [shown])
      return api.POSTAPPLEIDLOGIN({ authorizationCode, identityToken, ...shown }, Login)
    },
  }

  return {
    hasWechat,
    hasQq,
    enterWith: (provider: 'weixin' | 'qq') => enter(ways[provider]),
    enterWithApple: () => enter(ways.apple),
  }
}

const inviteCode = () => storage.get('sharecode') ?? ''
