import { api } from '@/common/api'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'

/** Notes a search for the history, without waiting for the service. False when there is nothing to search for. */
export function rememberSearch(content: string) {
  if (!content) {
    showToast('请输入搜索关键字')
    return false
  }
  if ($user.getToken()) api.POSTSEARCHHISTORYADD({ content })
  return true
}
