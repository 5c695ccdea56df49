import { watch } from 'vue'
import type { HandedOver } from '@/common/applicationSteps'
import { session } from '@/common/user/state'
import { storage } from '@/platform/storage'

export const stepDrafts = {
  titles: 'application_titles',
  identity: 'application_identity',
  profile: 'application_profile',
} as const

export const INCOMPLETE = '请完善资料后再点击下一步'

/** A field for pictures that takes one, or none. */
export const listOf = (path: string) => (path ? [path] : [])

/**
 * Leaves something for the last step. A log-out takes it from the phone, since it tells who somebody is; a page that is
 * still open leaves it again for the same person.
 */
export function useHandOver<Key extends keyof HandedOver>(key: Key) {
  const withOwner = (value: HandedOver[Key]) => ({ owner: session.userinfo.id, value })
  const left = storage.get(key) as HandedOver[Key] | undefined
  let last = left && withOwner(left)
  watch(
    () => session.userinfo.id,
    (id) => {
      if (last && id === last.owner) storage.set(key, last.value as never)
    },
    { flush: 'sync' },
  )
  return (value: HandedOver[Key]) => {
    last = withOwner(value)
    storage.set(key, value as never)
  }
}

/** The service has the application. Corrected, its parts stay for the next correction. */
export function endSteps(isCorrected: boolean) {
  for (const name of Object.values(stepDrafts)) storage.remove(`formDraft_${name}`)
  storage.remove('application_listener')
  if (isCorrected) return
  storage.remove('appay_b_info')
  storage.remove('appay_c_info')
}
