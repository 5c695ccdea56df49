import type { HtmlTagDescriptor, Plugin } from 'vite'

/** The ways to the service and to its pictures are open by the time the start has run. */
export function openWays(): Plugin {
  let ways: HtmlTagDescriptor[] = []
  return {
    name: 'open-ways',
    configResolved({ env }) {
      const hosts = { [env.VITE_IMAGE_URL]: {}, [env.VITE_API_URL]: { crossorigin: true } }
      ways = Object.entries(hosts)
        .filter(([href]) => href.startsWith('http'))
        .map(([href, how]) => ({ tag: 'link', attrs: { rel: 'preconnect', href, ...how }, injectTo: 'head-prepend' }))
    },
    transformIndexHtml: {
      order: 'post',
      handler: (html) => (html.includes('id="app"') ? ways : []),
    },
  }
}
