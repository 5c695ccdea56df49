import { SignInWithApple } from '@capacitor-community/apple-sign-in'
import { unavailable } from '@/platform/port'
import { hasWechat, startWechat } from '@/platform/shell/wechat'
import type { Login } from '.'

export const login: Login = {
  isAvailable: async (provider) => provider === 'wechat' && hasWechat(),

  async wechat() {
    try {
      const { wechat } = await startWechat()
      return (await wechat.auth({ scope: 'snsapi_userinfo' })).code || undefined
    } catch (error) {
      console.warn(error)
    }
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
