import { api } from '@/common/api'
import { $user } from '@/common/user'

/** What opens each kind of package service for a listener who has never sold it. */
const openings = {
  THTC: api.POSTPACKAGETH,
  WZTC: api.POSTPACKAGEWZ,
  SPTC: api.POSTPACKAGEVIDEO,
  ALLTC: api.POSTPACKAGEALL,
  MLFW: api.POSTOPENNUMEROLOGYWZ,
  THML: undefined,
  WZML: undefined,
}
export type PackageService = keyof typeof openings

export const openService = (service: PackageService) => openings[service]?.()

/** Opens a kind of package service that the listener has never sold. The result shows when the switches are saved. */
export async function openIfNew(service: PackageService | '', isWanted = true) {
  const reply = await api.POSTPACKAGEOPENSTATUS({ uid: $user.userinfo.id, type: service }, { status: 'flag' })
  if (reply && reply.code === 1 && reply.data?.status && isWanted && service) await openService(service)
}
