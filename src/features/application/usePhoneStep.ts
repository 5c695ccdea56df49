import { ref } from 'vue'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { COUNSELLOR, readKind } from './status'

/** Nobody applies without a phone number. */
export function usePhoneStep() {
  const type = readKind(usePage<'pages/module_my/appay_a'>().query.type)
  const phone = ref('')
  const { state, load } = usePageLoad(
    async () => {
      const user = await $user.getUserInfo($user.userinfo.id)
      if (user) phone.value = user.phoned ?? ''
      return user
    },
    { needsLogin: true, isLive: true },
  )

  const [goOn] = useOneAtATime(async () => {
    if (!phone.value) return showToast('请先绑定手机号')
    if (type === COUNSELLOR) await pages.push('pages/module_my/appay_b', { type })
    else await pages.replace('pages/module_my/appay_c', { type })
  })

  return {
    state,
    load,
    phone,
    change: () => pages.push('pages/module_my/set_phone', phone.value ? undefined : { type: 'bind' }),
    goOn,
  }
}
