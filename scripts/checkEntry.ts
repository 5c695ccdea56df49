// What has to be there before any of the app runs must stay small: each further 100 KB cost a cheap phone 0.3 s.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'

const DIST = 'dist'
const html = readFileSync(`${DIST}/index.html`, 'utf8')
const entry = [
  { what: 'script', files: /src="([^"]+\.js)"/g, most: 90 },
  { what: 'style', files: /href="([^"]+\.css)"/g, most: 60 },
]

for (const { what, files, most } of entry) {
  const found = [...html.matchAll(files)]
  const size = found.reduce((sum, [, file]) => sum + gzipSync(readFileSync(`${DIST}/${file}`)).length, 0) / 1000
  const isFine = found.length > 0 && size <= most
  console.log(`entry, compressed: ${size.toFixed(1)} KB of ${what}, at most ${most}`)
  if (!isFine) process.exitCode = 1
}
