/*
 * Gives fixed ids that fit the platform phone has at the time of the call, and undefined for the
 * others.
 */
import { phone } from '@/platform/standin/phone'
import type { PhoneIds } from '.'

const on = (platform: string, id: string) => async () => (phone.platform === platform ? id : undefined)

export const phoneIds: PhoneIds = {
  oaid: on('android', 'a1b2c3d4e5f60718'),
  imei: on('android', '860000000000015'),
  idfa: on('ios', '6D92078A-8246-4BA4-AE5B-76104861E7DC'),
  attributionToken: on('ios', 'local-attribution-token'),
}
