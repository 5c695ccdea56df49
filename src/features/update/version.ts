import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { isNewer } from '@/common/tools/versions'
import { $user } from '@/common/user'

/** The newest version, and where the service wants it offered. */
export const Version = shape({
  version: 'text',
  home_pop: 'flag',
  version_pop: 'flag',
  /** 1: the person has to update before they can go on. */
  update_type: 'number',
  note: 'kept',
  android_down_url: 'text',
  ios_down_url: 'text',
})
export type Version = Shaped<typeof Version>

/** As the service has told last. Packages come from there alone, never from an address that somebody was given. */
let latest: Version | undefined

/** The package of a version that is newer than the installed one. */
export const newerPackage = () =>
  latest && isNewer(latest.version, $user.versions) ? latest.android_down_url : undefined

export async function readVersion(installed: { versions: string } | { version: string }) {
  const reply = await api.POSTVERSION({ appid: '', ...installed, source_channel: $user.source_channel }, Version)
  if (reply?.code !== 1 || !reply.data) return
  latest = reply.data
  return latest
}
