import { SignInWithApple } from '@capacitor-community/apple-sign-in'
import { unavailable } from '@/platform/port'
import { askWechat, hasWechat } from '@/platform/shell/wechat'
import type { Login } from '.'

export const login: Login = {
  isAvailable: async (provider) => provider === 'wechat' && hasWechat(),

  async wechat() {
    try {
      const granted = await askWechat((wechat) => wechat.auth({ scope: 'snsapi_userinfo' }))
      return granted?.code || undefined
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
