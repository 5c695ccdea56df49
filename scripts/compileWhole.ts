import type { Plugin } from 'vite'

/**
 * Most of the start runs at once. With this line at the very top the browser compiles all of it beside the main thread,
 * not function by function while people wait.
 */
export function compileWhole(...chunks: string[]): Plugin {
  return {
    name: 'compile-whole',
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type === 'chunk' && chunks.includes(file.name))
            file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
