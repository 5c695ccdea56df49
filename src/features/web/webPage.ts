import { isOwnHost } from '@/common/tools/addresses'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'

/** Pages of the service that have a form for this app and show it when told to. */
const withOwnForm = ['JoinUs', 'resourceSharing']

/**
 * What the web view was opened with: an address, or the name of one that is stored. Whatever is no web address shows
 * nothing. Anybody can send a link to any page under any name, so one that is not the service's own is named by its host.
 */
export function webPage({ src = '', title }: { src?: string; title?: string }) {
  const isStored = src === 'hcappurl' || src === 'hcxcxurl'
  const address = isStored ? storage.get(src) : withOwnForm.some((name) => src.includes(name)) ? `${src}?type=2` : src
  const url = parse(address)
  if (!address || !url) return { address: '' }
  if (isStored) return { address }
  const isOwn = isOwnHost(url.href) || address === appConfig.accountArticle
  return { address, title: isOwn ? title || undefined : url.host }
}

function parse(address = '') {
  try {
    const url = new URL(address)
    return /^https?:$/.test(url.protocol) ? url : undefined
  } catch {
    return undefined
  }
}
