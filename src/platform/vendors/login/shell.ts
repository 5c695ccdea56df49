/*
 * Logs in by the phone's WeChat and by Apple's plugin, and offers nothing for QQ.
 */
import { AppleSignIn, SignInScope } from '@capawesome/capacitor-apple-sign-in'
import { unavailable } from '@/platform/port'
import { askWechat, hasWechat } from '@/platform/shell/wechat'
import type { Login } from '.'

export const login: Login = {
  isAvailable: async (provider) => provider === 'wechat' && hasWechat(),

  async wechat() {
    try {
      const granted = await askWechat((wechat) => wechat.auth({ scope: 'snsapi_userinfo' }))
      // An empty code counts as no log-in.
      return granted?.code || undefined
    } catch (error) {
      // A failure is logged, then ends in undefined as a cancel does.
      console.warn(error)
    }
  },

  qq: unavailable,

  async apple() {
    // A rejection becomes undefined, which the next line takes as no log-in.
    const granted = await AppleSignIn.signIn({ scopes: [SignInScope.FullName, SignInScope.Email] }).catch(unavailable)
    if (!granted) return
    const { authorizationCode, idToken: identityToken, user: openId } = granted
    return { authorizationCode, identityToken, openId }
  },
}
