import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import type { Login } from '.'
import ProviderSheet from './ProviderSheet.vue'

/** Every authorisation ends in the id of the person who gave it; the local service knows them by it. */
const authorise = (provider: string, people: number[]) => present<number>(ProviderSheet, { provider, people })

export const login: Login = {
  isAvailable: async (provider) => phone[provider],

  async wechat() {
    const id = await authorise('微信', [31, 15])
    return id ? `wechat-${id}` : undefined
  },

  async qq() {
    const id = await authorise('QQ', [15])
    return id ? { access_token: `qq-${id}`, openid: `qq-${id}` } : undefined
  },

  async apple() {
    const id = await authorise('Apple', [16])
    return id ? { authorizationCode: `apple-${id}`, identityToken: `apple-${id}`, openId: `apple-${id}` } : undefined
  },
}
