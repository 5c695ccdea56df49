import { app } from '@/platform/app'
import { lazily } from './lazily'

/** Ids of this phone for the service's advertising. Each is empty when the phone gives none. */
export interface Identifiers {
  oaid(): Promise<string>
  imei(): Promise<string>
  idfa(): Promise<string>
  /** Tells where an install on an iPhone came from. */
  attributionToken(): Promise<string>
}

const none: Identifiers = {
  oaid: async () => '',
  imei: async () => '',
  idfa: async () => '',
  attributionToken: async () => '',
}

const source: Identifiers =
  import.meta.env.MODE === 'standin'
    ? lazily(() => import('@/platform/doubles/identifiers').then(({ identifiers }) => identifiers))
    : none

/** Nothing is read before the person has agreed to the privacy terms. */
const read = (name: keyof Identifiers) => async () => (app.hasConsent ? source[name]().catch(() => '') : '')

export const identifiers: Identifiers = {
  oaid: read('oaid'),
  imei: read('imei'),
  idfa: read('idfa'),
  attributionToken: read('attributionToken'),
}
