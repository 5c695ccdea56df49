import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { Setting, useSetting } from './useSetting'

/** What both pages with switches show. */
export function useSettings({ takesLastType = false } = {}) {
  /** Unknown until the service has answered. */
  const identity_id = ref<number>()
  const readAgain = () => load()
  /** The service tells them apart by their place in its list, the fourth only in a list of four. */
  const switches = {
    visits: useSetting({ type: 0, find: (all) => all[0] }, readAgain),
    newUsers: useSetting({ type: 1, find: (all) => all[1] }, readAgain),
    personalised: useSetting({ type: 2, find: (all) => all[2] }, readAgain),
    refusesFreeCalls: useSetting(
      { type: 5, find: (all) => (all.length === 4 ? all[3] : undefined), takesType: takesLastType },
      readAgain,
    ),
  }

  const { state, load } = usePageLoad(readSettings, { needsLogin: true })

  async function readSettings() {
    const [person, kept] = await Promise.all([
      api.POSTSETUCONTENTV({}, { identity_id: 'number!' }),
      api.POSTSETUP({}, [Setting]),
    ])
    // The settings are known only by their place in the list: with a gap in it all would be mixed up.
    if (!person?.data || !kept?.data || sentLength(kept.data) !== kept.data.length) return
    identity_id.value = person.data.identity_id
    for (const one of Object.values(switches)) one.read(kept.data)
    return true
  }

  return {
    state,
    load,
    identity_id,
    /** As the session has it, until the service has answered: the rows keep their places. */
    isListener: computed(() => Number(identity_id.value ?? $user.userinfo.identity_id) > 0),
    ...switches,
  }
}
