/** Stands for a state that is missing. */
export const noState = 'none'

/** The state as it stands in the page's address: it goes on to WeChat without being decoded. */
export function readState(query: string) {
  const state = query.match(/[?&]state=([^&]*)/)?.[1] ?? ''
  return state === noState ? '' : state
}

/** Where WeChat sends the browser after the scan. A numeric host is a development server, with the app in a folder. */
export function returnAddress({ hostname, host }: { hostname: string; host: string }, devSegment: string) {
  const isNumeric = /^\d+(\.\d+){3}$/.test(hostname)
  const base = isNumeric ? `http://${hostname}:8088/${devSegment}` : `https://${host}`
  return `${base}/pages/login/h5/scantransfer`
}
