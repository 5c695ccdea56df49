import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite'

type Files = Rolldown.OutputBundle

/**
 * What the first page needs travels beside the start, not after it has run: `chunk`, which nearly every page needs, and
 * the files of the pages to which links lead from outside. The ways to the service and to its pictures are open by then.
 */
export function besideStart(chunk: string, linkedPages: string[]): Plugin {
  let hosts: HtmlTagDescriptor[] = []
  return {
    name: 'beside-start',
    configResolved({ env }) {
      const ways = { [env.VITE_IMAGE_URL]: {}, [env.VITE_API_URL]: { crossorigin: true } }
      hosts = Object.entries(ways)
        .filter(([href]) => href.startsWith('http'))
        .map(([href, how]) => ({ tag: 'link', attrs: { rel: 'preconnect', href, ...how }, injectTo: 'head-prepend' }))
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const always = filesOf(bundle, ({ name }) => name === chunk)
        if (!always.length || !html.includes('id="app"')) return
        const isNew = (file: string) => !html.includes(file)
        const pages = linkedPages.map((page) => {
          const files = filesOf(bundle, ({ facadeModuleId }) => facadeModuleId?.endsWith(`/src/${page}.vue`))
          return [page, files.filter((file) => isNew(file) && !always.includes(file))]
        })
        const fetchFirst = `<script>(${fetchPage})(${JSON.stringify(Object.fromEntries(pages))})</script>`
        return {
          // Ahead of the styles, since a script waits for those before it.
          html: html.replace(/<script type="module".*?<\/script>/, (start) => `${start}\n    ${fetchFirst}`),
          tags: [...hosts, ...always.filter(isNew).map(link)],
        }
      },
    },
  }
}

/** All that must be there before this part can run or be drawn. */
function filesOf(bundle: Files, isWanted: (chunk: Rolldown.OutputChunk) => boolean | undefined) {
  const files = new Set<string>()
  const add = (file?: Files[string]) => {
    if (file?.type !== 'chunk' || files.has(file.fileName)) return
    files.add(file.fileName)
    for (const name of file.imports) add(bundle[name])
    for (const name of file.viteMetadata?.importedCss ?? []) files.add(name)
  }
  add(Object.values(bundle).find((file) => file.type === 'chunk' && isWanted(file)))
  return [...files]
}

const link = (file: string): HtmlTagDescriptor => ({
  tag: 'link',
  attrs: { rel: file.endsWith('.css') ? 'stylesheet' : 'modulepreload', crossorigin: true, href: `./${file}` },
  injectTo: 'head',
})

/** Runs in the page, as text. A style that waits blocks nothing; the page brings it in when it is drawn. */
const fetchPage = `(pages) => {
  for (const file of pages[location.hash.slice(2).split('?')[0]] ?? []) {
    const isStyle = file.endsWith('.css')
    const kind = isStyle ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }
    document.head.append(Object.assign(document.createElement('link'), { ...kind, crossOrigin: '', href: './' + file }))
  }
}`
