import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { onLoad } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { progressOf, Standing } from './level'

/** Which level a listener has reached, and what counts towards the next one. */
export function useStanding() {
  const standing = shallowRef<Standing>()
  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTTEACHERLEVEL({}, Standing)
      standing.value = reply?.data
      return reply?.data
    },
    { needsLogin: true },
  )
  // A person who comes by a link may not be signed in.
  onLoad(() => $user.loginModal())
  const level = computed(() => standing.value?.level)

  return {
    state,
    load,
    standing,
    level,
    progress: computed(() => progressOf(standing.value?.teacher_integral ?? 0, level.value?.end_integral)),
    openRecord: async () => (await $user.loginModal()) && pages.push('pages/module_my/master_score_record'),
  }
}
