import { computed, ref } from 'vue'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { COUNSELLOR, readKind } from './status'

/** Nobody applies without a phone number. */
export function usePhoneStep() {
  const type = readKind(usePage().query.type)
  const phone = ref('')
  const { state, load } = usePageLoad(
    async () => {
      const user = await $user.getUserInfo($user.userinfo.id)
      if (user) phone.value = user.phoned ?? ''
      return user
    },
    { needsLogin: true, isLive: true },
  )

  return {
    state,
    load,
    phone: computed(() => phone.value),
    change: () => pages.push('pages/module_my/set_phone', phone.value ? undefined : { type: 'bind' }),
    goOn() {
      if (!phone.value) return showToast('请先绑定手机号')
      return type === COUNSELLOR
        ? pages.push('pages/module_my/appay_b', { type })
        : pages.replace('pages/module_my/appay_c', { type })
    },
  }
}
