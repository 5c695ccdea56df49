import { app } from '@/platform/app'
import { createPort, unavailable } from '@/platform/port'

/** Ids of this phone for the service's advertising. */
export interface PhoneIds {
  oaid(): Promise<string | undefined>
  imei(): Promise<string | undefined>
  idfa(): Promise<string | undefined>
  /** Tells where an install on an iPhone came from. */
  attributionToken(): Promise<string | undefined>
}

export const phoneIds = createPort<PhoneIds>({
  oaid: unavailable,
  imei: unavailable,
  idfa: unavailable,
  attributionToken: unavailable,
})

/** Nothing is read before the person has agreed to the privacy terms. An id that cannot be had is empty. */
const read = (name: keyof PhoneIds) => async () => (app.hasConsent && (await phoneIds[name]().catch(unavailable))) || ''

export const identifiers = {
  oaid: read('oaid'),
  imei: read('imei'),
  idfa: read('idfa'),
  attributionToken: read('attributionToken'),
}
