import { $user } from '@/common/user'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'

/** Where the web view finds the customer service's chat: its page knows a signed-in user by name and number. */
export function storeWebChatLinks() {
  storage.set('hcappurl', linkTo('app', appConfig.webChat))
  storage.set('hcxcxurl', linkTo('min', appConfig.webChatMini))
}

function linkTo(client: 'app' | 'min', usual: string) {
  const { id, identity_id, headimg = '', nickname, number } = $user.userinfo
  const { baseUrl } = appConfig
  const page = `${baseUrl}/chat_${client}.html`
  if (!id || identity_id !== 0) return usual || page
  // The first letter of the host tells the service's environments apart.
  const mark = `${baseUrl.charAt(8)}_${client}_`
  const customer = JSON.stringify({ head: baseUrl + headimg, 名称: nickname, 编号: mark + number })
  return `${page}?customer=${encodeURIComponent(customer)}&uniqueId=${encodeURIComponent(mark + id)}`
}
