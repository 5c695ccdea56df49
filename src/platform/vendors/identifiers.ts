/** Ids of this phone for the service's advertising. All are empty until the person has agreed to the privacy terms. */
export const identifiers = {
  oaid: async () => '',
  imei: async () => '',
  idfa: async () => '',
  /** Where an install on an iPhone came from. */
  attributionToken: async () => '',
}
