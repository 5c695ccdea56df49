import { api } from '@/common/api'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'

/** Whether there is something to search for. Nobody waits until the service has noted it. */
export function rememberSearch(content: string) {
  if (!content) {
    showToast('请输入搜索关键字')
    return false
  }
  if ($user.getToken()) api.POSTSEARCHHISTORYADD({ content })
  return true
}
