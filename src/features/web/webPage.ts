import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'

/** Pages of the service that have a form for this app and show it when told to. */
const withOwnForm = ['JoinUs', 'resourceSharing']
/** All but the way to take the whole window, which could then pass for the app. */
const RIGHTS = 'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox'

/**
 * What the web view was opened with: an address, or the name of one that is stored. Whatever is no web address shows
 * nothing. Anybody can send a link to any page under any name, so one that the service has not published is named by its
 * host.
 */
export function webPage({ src = '', title }: { src?: string; title?: string }) {
  const isStored = src === 'hcappurl' || src === 'hcxcxurl'
  const address = isStored ? storage.get(src) : withOwnForm.some((name) => src.includes(name)) ? `${src}?type=2` : src
  const url = parse(address)
  if (!address || !url) return { address: '' }
  const isOwn = isStored || isPublished(url)
  // Nothing else reads the app's store, though it may lie on the same host.
  const rights = isOwn || url.origin !== location.origin ? `${RIGHTS} allow-same-origin` : RIGHTS
  if (isStored) return { address, rights }
  return { address, rights, title: isOwn || address === appConfig.accountArticle ? title || undefined : url.host }
}

/** Its pages lie there. Elsewhere on its hosts may lie what people have uploaded. */
const isPublished = ({ origin, pathname }: URL) =>
  [appConfig.shareUrl, appConfig.devShareUrl].includes(origin) && /^\/pages\/[\w/]+$/.test(pathname)

function parse(address = '') {
  try {
    const url = new URL(address)
    return /^https?:$/.test(url.protocol) ? url : undefined
  } catch {
    return undefined
  }
}
