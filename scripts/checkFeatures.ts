// Features may import each other, but one way only: what joins several is a room of its own that none of them imports.
// The same holds for the subjects of the stand-in.
import { readdirSync, readFileSync } from 'node:fs'
import { sep } from 'node:path'
import './checkOpenings'

check('src/features', /['"]@\/features\/(\w+)/g)
check('service', /['"]\.\.\/(?!engine\/)(\w+)\b/g)

/** `imports` finds the rooms that a file takes something from. */
function check(home: string, imports: RegExp) {
  const rooms = new Map<string, Map<string, string>>()
  for (const path of readdirSync(home, { recursive: true, encoding: 'utf8' })) {
    if (!/\.(ts|vue)$/.test(path)) continue
    const file = `${home}/${path}`
    const room = path.split(sep)[0]
    for (const [, other] of readFileSync(file, 'utf8').matchAll(imports)) {
      if (other === room) continue
      if (!rooms.has(room)) rooms.set(room, new Map())
      rooms.get(room)?.set(other, file)
    }
  }
  const isChecked = new Set<string>()
  for (const room of rooms.keys()) follow(room, [])

  function follow(room: string, way: string[]) {
    if (way.includes(room)) {
      const circle = [...way.slice(way.indexOf(room)), room]
      const files = circle.slice(1).map((next, i) => `  ${rooms.get(circle[i])?.get(next)} imports ${next}`)
      console.error(`${home}: rooms import each other in a circle: ${circle.join(' → ')}\n${files.join('\n')}`)
      process.exit(1)
    }
    if (isChecked.has(room)) return
    for (const next of rooms.get(room)?.keys() ?? []) follow(next, [...way, room])
    isChecked.add(room)
  }
}
