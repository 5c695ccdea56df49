import type { StorageKeys } from '@/common/storageKeys'
import { createSecret } from '@/common/tools/secret'
import { $user } from '@/common/user'
import { expectReturn } from '@/platform/pages/history'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

export type Journey = StorageKeys['loginJourney']

/**
 * A log-in leaves the app for a provider's page: notes it, and gives the `state` that travels along. Only this browser
 * knows its last part, so nobody can send a person a link that logs them into a stranger's account.
 */
export function setOut(scope = '') {
  const { source_channel } = $user
  const click_id = storage.get('pageclick_id') ?? ''
  const state = [source_channel, click_id, ...(scope ? [scope] : []), createSecret()].join('@')
  expectReturn()
  storage.set('loginJourney', { state, source_channel, click_id, scope, from: pages.stack.at(-2)?.url })
  return state
}

/** The journey that comes back with this `state`; nothing when it did not begin in this browser. Each ends once. */
export function comeBack(state: string | undefined) {
  const journey = storage.get('loginJourney')
  if (!journey || journey.state !== state) return
  storage.remove('loginJourney')
  return journey
}
