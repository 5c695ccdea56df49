import type { Login } from '@/platform/vendors/login'
import ProviderSheet from './ProviderSheet.vue'
import { phone } from './phone'
import { present } from './present'

/** Every authorisation ends in the id of the person who gave it; the local service knows them by it. */
const authorise = async (provider: string, people: number[]) => {
  const id = phone.platform !== 'web' && (await present<number>(ProviderSheet, { provider, people }))
  return id ? String(id) : undefined
}

export const login: Login = {
  async wechat() {
    const id = await authorise('微信', [31, 15])
    return id && `wechat-${id}`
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
