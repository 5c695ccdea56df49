import { existsSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'
import type { Plugin } from 'vite'

const kit = new URL('../node_modules/vant/es/', import.meta.url)

/** A control imported from the kit brings its own styles and nobody else's, so that a page loads just what it shows. */
export function vantStyles(): Plugin {
  return {
    name: 'vant-styles',
    transform: {
      filter: { id: /\/src\//, code: /from\s*['"]vant['"]/ },
      handler(code) {
        const styles = new Set(importedNames(code).flatMap(stylesOf))
        return { code: `${code}\n${[...styles].map((file) => `import 'vant/es/${file}'`).join('\n')}`, map: null }
      },
    },
  }
}

/** The kit's icons are a font inside its styles. As a file of its own it is fetched only where an icon is drawn. */
export function looseIcons(): Plugin {
  return {
    name: 'loose-icons',
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
        file.source = String(file.source).replace(/url\(data:font\/woff2;[^,]*,([^)]+)\)[^;}]*/g, (_, font) => {
          const id = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
          return `url(${basename(this.getFileName(id))})`
        })
      }
    },
  }
}

const importedNames = (code: string) =>
  [...code.matchAll(/import\s*\{([^}]*)\}\s*from\s*['"]vant['"]/g)].flatMap(([, names]) =>
    names.split(',').map((name) => name.trim().split(' as ')[0]),
  )

/** The kit lists for every control the style files that it builds on; `showImagePreview` shows an `ImagePreview`. */
function stylesOf(name: string) {
  const control = name.replace(/^show(?=[A-Z])/, '')
  const folder = control.replace(/(?<!^)([A-Z])/g, '-$1').toLowerCase()
  const list = new URL(`${folder}/style/index.mjs`, kit)
  if (!existsSync(list)) return []
  return [...readFileSync(list, 'utf8').matchAll(/import "(.+)"/g)].map(([, file]) =>
    new URL(file, list).pathname.slice(kit.pathname.length),
  )
}
