// What the documents name in code marks must exist: a file or a folder, or else every word somewhere in the code. So
// must the files that they link to, and `docs/rooms.md` names the rooms that there are, no more and no less.
import { execFileSync } from 'node:child_process'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

/** They stand for any name. */
const placeholders = ['SUBJECT', 'NAME']

const tracked = execFileSync('git', ['ls-files', '--cached', '--others', '--exclude-standard'], { encoding: 'utf8' })
const files = tracked.trim().split('\n')
const isText = /\.(ts|vue|js|mjs|json|jsonc|css|html|java|swift|gradle|xml|example)$|ignore$/
const code = files.filter((file) => isText.test(file)).map((file) => readFileSync(file, 'utf8'))
const all = [...files, ...code].join('\n')
const words = new Set(all.match(wordsOf()))
/** Also without the beginning of the path, and without the ending: "src/pages/my/my.vue" is "pages/my/my", too. */
const places = new Set(files.flatMap((file) => [file, file.replace(/\.\w+$/, '')]).flatMap(partsOf))

const faults = files
  .filter((file) => file.endsWith('.md'))
  .flatMap((file) => {
    const text = readFileSync(file, 'utf8')
    const marks = [...text.matchAll(/`([^`\n]+)`/g)].flatMap(([, mark]) => findMissing(mark))
    const links = [...text.matchAll(/\]\(([^):#]+)\)/g)].map(([, link]) => link)
    const missing = [...marks, ...links.filter((link) => !existsSync(join(dirname(file), link)))]
    return missing.map((name) => `${file}: there is no ${name}`)
  })
const rooms = readdirSync('src/features')
const mapped = [...readFileSync('docs/rooms.md', 'utf8').matchAll(/`(\w+)`/g)].map(([, room]) => room)
for (const room of rooms) if (!mapped.includes(room)) faults.push(`docs/rooms.md: the room ${room} is missing`)
for (const room of mapped) if (!rooms.includes(room)) faults.push(`docs/rooms.md: there is no room ${room}`)
for (const fault of faults) console.error(fault)
process.exit(faults.length ? 1 : 0)

function findMissing(mark: string) {
  // An address that a web server answers.
  if (mark.startsWith('/')) return []
  const isPlace = /^[\w@.-]+\/[\w./-]*$|^[\w.-]+\.(ts|vue|md)$/.test(mark)
  if (isPlace && !placeholders.some((name) => mark.includes(name)))
    return places.has(mark.replace(/^@\/|\/$/g, '')) || all.includes(mark) ? [] : [mark]
  return (mark.match(wordsOf()) ?? []).filter((word) => !words.has(word) && !placeholders.includes(word))
}

/** All that begins and ends at a slash. */
function partsOf(path: string) {
  const parts = path.split('/')
  return parts.flatMap((_, from) =>
    parts.slice(from).map((_, length) => parts.slice(from, from + length + 1).join('/')),
  )
}

function wordsOf() {
  return /[A-Za-z_$][\w$]{2,}/g
}
