import { api } from '@/common/api'
import { storage } from '@/platform/storage'
import { identifiers } from '@/platform/vendors/identifiers'
import { discreetChannels } from './channels'
import { session } from './state'

let isReporting = false

/** Reports the install to the service's advertising, until it has been taken once. */
export async function meiyouAppActivate() {
  if (isReporting || Number(storage.get('meiyouapp_num')) >= 1) return
  isReporting = true
  const reply = await api.POSTPROMOTIONACTIVATE({
    ...(await readIdentifiers()),
    idfa: isDiscreet() ? '' : await identifiers.idfa(),
    client_ip: session.client_ip,
    channel: session.source_channel,
  })
  isReporting = false
  if (reply && reply.code === 1) storage.set('meiyouapp_num', 1)
}

export const readIdentifiers = async () => ({
  imei: isDiscreet() ? '' : await identifiers.imei(),
  oaid: await identifiers.oaid(),
})

const isDiscreet = () => discreetChannels.includes(session.source_channel)

/** Reports where a person came from. Mode 2, after a log-in, closes the matter. */
export async function registeredSource(mode: number) {
  const reply = await api.POSTREGISTEREDSOURCE({
    url: storage.get('pageNtypeUrl') ?? '',
    ntype: storage.get('pageNtype') ?? '',
    source: session.message_type,
  })
  if (reply?.code !== 1 || mode !== 2) return
  storage.set('pageNtypeUrl', '')
  storage.set('pageNtype', '')
}
