import { SignInWithApple } from '@capacitor-community/apple-sign-in'
import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { unavailable } from '@/platform/port'
import { hasWechat } from '@/platform/shell/wechat'
import type { Login } from '.'

export const login: Login = {
  isAvailable: async (provider) => provider === 'wechat' && hasWechat(),

  async wechat() {
    if (!(await hasWechat())) return
    const answer = await CapacitorWechat.auth({ scope: 'snsapi_userinfo' }).catch(unavailable)
    return answer?.code || undefined
  },

  qq: unavailable,

  async apple() {
    // Only Android and browsers look at the first two.
    const asked = { clientId: '', redirectURI: '', scopes: 'name email' }
    const answer = await SignInWithApple.authorize(asked).catch(unavailable)
    if (!answer) return
    const { authorizationCode, identityToken, user } = answer.response
    return { authorizationCode, identityToken, openId: user ?? '' }
  },
}
