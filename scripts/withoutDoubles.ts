import type { Plugin } from 'vite'

/** What plays the phone and the vendors never reaches people: a build that would bring it fails. */
export const withoutDoubles = (): Plugin => ({
  name: 'without-doubles',
  apply: (_, { mode }) => mode !== 'standin',
  generateBundle(_, bundle) {
    for (const chunk of Object.values(bundle)) {
      const double =
        chunk.type === 'chunk' && chunk.moduleIds.find((id) => /\/platform\/(standin|.*\/double)[./]/.test(id))
      if (double) this.error(`${double} belongs to the local build alone. Only src/platform/standin may import it.`)
    }
  },
})
