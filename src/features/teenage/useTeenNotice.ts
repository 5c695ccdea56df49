import { ref } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onBack, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

/** Points to the mode for teenagers, once in a run of the app, if the service wants it. `TeenNotice.vue` draws it. */
export function useTeenNotice() {
  const { path } = usePage()
  const { listen } = usePageScope()
  const isOpen = ref(false)
  listen('tuichuToken', () => {
    isOpen.value = false
  })

  function close() {
    isOpen.value = false
    storage.set('popup_closed_time', Date.now())
  }
  onBack(() => {
    const wasOpen = isOpen.value
    if (wasOpen) close()
    return wasOpen
  })

  return {
    isOpen,
    close,

    async ask(identity_id = 0) {
      const { message_type: client_type, environment, versions } = $user
      const fields = { client_type, environment, versions, identity_id, path }
      const reply = await InitialRequest(api.POSTSYSTEM, fields, { teen_pop: 'flag', teen_pop_status: 'number' })
      if (!reply?.data?.teen_pop || !reply.data.teen_pop_status || storage.get('popup_shown_page')) return
      storage.set('popup_shown_page', reply.data.teen_pop_status)
      isOpen.value = true
    },
  }
}
