import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { whenIdle } from '@/platform/idle'
import { onLoad, onReady, usePage } from '@/platform/pages/page'

const SUSPENDED = 6

/** What the pages of users and listeners share. `concerned` names the person whose suspension counts there. */
export function useVisit(concerned: (id: number) => number | undefined) {
  const id = Number(usePage<'pages/module_my/personal'>().query.id) || 0
  const isSuspended = ref(false)

  onLoad(() => void whenIdle(() => $user.createUserPath('pages/module_my/personal')))
  onReady(() => $user.setScreenShotEnable(true))

  return {
    id,
    isSuspended,
    isOwn: computed(() => $user.userinfo.id === id),

    /** Reads the viewer's record, and whether `concerned` is suspended. Visitors without an account have neither. */
    async readViewer() {
      if (!$user.getToken()) {
        isSuspended.value = false
        return
      }
      loadViewer()
      const reply = await api.POSTGETHIDDEN({ uid: concerned(id) }, { type: 'number' })
      if (reply?.data) isSuspended.value = reply.data.type === SUSPENDED
    },
  }
}
