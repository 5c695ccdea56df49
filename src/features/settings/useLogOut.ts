import { api } from '@/common/api'
import { hasNewSession } from '@/common/api/outcome'
import { hasSucceeded } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

/** The service ends the session first: somebody whom it did not let go stays signed in. */
export function useLogOut(isListener: () => boolean) {
  const leaveLater = useLeaveLater()

  return useOneAtATime(async () => {
    const token = $user.getToken()
    if (!token || !hasSucceeded(await api.POSTLOGOUT()) || hasNewSession(token)) return
    leaveAccount()
    showToast('退出成功', { icon: 'success' })
    // The home tab has other advertisements for listeners.
    if (isListener()) storage.set('tologout_adnews', 1)
    await leaveLater(() => pages.switchTab('pages/home/home'))
  })
}
