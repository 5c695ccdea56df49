import type { HtmlTagDescriptor, Plugin } from 'vite'

/** What nearly every page needs travels beside the start, not after it has run. */
export function besideStart(chunk: string): Plugin {
  return {
    name: 'beside-start',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const file = Object.values(bundle).find((one) => one.type === 'chunk' && one.name === chunk)
        if (file?.type !== 'chunk' || !html.includes('id="app"')) return
        const scripts = [file.fileName, ...file.imports].map((name) => link('modulepreload', name))
        const styles = [...(file.viteMetadata?.importedCss ?? [])].map((name) => link('stylesheet', name))
        return [...scripts, ...styles].filter(({ attrs }) => !html.includes(`${attrs?.href}`))
      },
    },
  }
}

const link = (rel: string, name: string): HtmlTagDescriptor => ({
  tag: 'link',
  attrs: { rel, crossorigin: true, href: `./${name}` },
  injectTo: 'head',
})
