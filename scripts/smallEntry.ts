import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { Plugin } from 'vite'

const entry = [
  { what: 'script', files: /src="([^"]+\.js)"/g, most: 90 },
  { what: 'style', files: /href="([^"]+\.css)"/g, most: 60 },
]

/** What has to be there before any of the app runs must stay small: each further 100 KB cost a cheap phone 0.3 s. */
export const smallEntry = (): Plugin => ({
  name: 'small-entry',
  apply: (_, { mode }) => mode !== 'standin',
  writeBundle({ dir = '' }) {
    const html = readFileSync(join(dir, 'index.html'), 'utf8')
    for (const { what, files, most } of entry) {
      const found = [...html.matchAll(files)]
      const size = found.reduce((sum, [, file]) => sum + gzipSync(readFileSync(join(dir, file))).length, 0) / 1000
      const text = `entry, compressed: ${size.toFixed(1)} KB of ${what}, at most ${most}`
      if (found.length > 0 && size <= most) this.info(text)
      else this.error(`${text}. What only some pages need must not be imported by what src/main.ts imports.`)
    }
  },
})
