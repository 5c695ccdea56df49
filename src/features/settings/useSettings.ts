import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { Setting, useSetting } from './useSetting'

/** What both pages with switches show. The service tells the settings apart by their place in its list. */
export function useSettings({ takesLastType = false } = {}) {
  /** Unknown until the service has answered. */
  const identity_id = ref<number>()
  const readAgain = () => load()
  const visits = useSetting(0, readAgain)
  const newUsers = useSetting(1, readAgain)
  const personalised = useSetting(2, readAgain)
  const refusesFreeCalls = useSetting(5, readAgain)

  const { state, load } = usePageLoad(readSettings, { needsLogin: true })

  async function readSettings() {
    const [person, kept] = await Promise.all([
      api.POSTSETUCONTENTV({}, { identity_id: 'number!' }),
      api.POSTSETUP({}, [Setting]),
    ])
    // The settings are known only by their place in the list: with a gap in it all would be mixed up.
    if (!person?.data || !kept?.data || sentLength(kept.data) !== kept.data.length) return
    identity_id.value = person.data.identity_id
    const settings = kept.data
    visits.read(settings[0])
    newUsers.read(settings[1])
    personalised.read(settings[2])
    refusesFreeCalls.read(settings.length === 4 ? settings[3] : undefined, takesLastType)
    return true
  }

  return {
    state,
    load,
    identity_id,
    /** As the session has it, until the service has answered: the rows keep their places. */
    isListener: computed(() => Number(identity_id.value ?? $user.userinfo.identity_id) > 0),
    visits,
    newUsers,
    personalised,
    refusesFreeCalls,
  }
}
