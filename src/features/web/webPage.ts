import { storage } from '@/platform/storage'

/** Pages of the service that have a form for this app and show it when told to. */
const withOwnForm = ['JoinUs', 'resourceSharing']

/** What the web view was opened with: an address, or the name of one that is stored. Whatever is no web address shows nothing. */
export function webPage({ src = '', title }: { src?: string; title?: string }) {
  if (src === 'hcappurl' || src === 'hcxcxurl') return { address: webOnly(storage.get(src)) }
  const address = withOwnForm.some((name) => src.includes(name)) ? `${src}?type=2` : src
  return { address: webOnly(address), title: title || undefined }
}

const webOnly = (address = '') => (/^https?:\/\//i.test(address) ? address : '')
