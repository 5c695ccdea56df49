// While the service takes its time, people turn to something else, and nothing may open over it or close it. So what
// follows an await opens through `usePage()`, leaves through `leaveLater`, or comes after a look at `isTop()`.
import { readdirSync, readFileSync } from 'node:fs'
import ts from 'typescript'

const opens =
  /^(pages\.(push|replace|relaunch|switchTab|back)|location\.assign|leavePage|leaveSheet|openChat|showModal)$/
/** Over once the person has answered, or at once. */
const isQuick = /(^|\.)(loginModal|showModal|showActions|push|replace|switchTab|back|leaveLater)$/

/** What comes from no page, and what people must know wherever they are. */
const elsewhere =
  /^features\/(teenage\/|calls\/ringing\/incoming|chat\/openChat|chat\/useComposer|update\/useUpdatePage)/

const faults = ['features', 'pages', 'components'].flatMap((room) =>
  readdirSync(`src/${room}`, { recursive: true, encoding: 'utf8' })
    .map((path) => `${room}/${path.replaceAll('\\', '/')}`)
    .filter((path) => /(?<!\.test)\.(ts|vue)$/.test(path) && !elsewhere.test(path))
    .flatMap(findFaults),
)
if (faults.length) {
  console.error(`These come after an await: by then the person may be on another page. Open by \`const page = usePage()\`
(page.push, page.showModal …), leave by \`leaveLater()\` of useLeaveLater.ts, or ask page.isTop() first.
${faults.join('\n')}`)
  process.exit(1)
}

function findFaults(path: string) {
  const text = readFileSync(`src/${path}`, 'utf8')
  if (!/await .*(pages\.|leave|openChat|showModal)/s.test(text)) return []
  const source = ts.createSourceFile(path, scriptOf(text, path), ts.ScriptTarget.Latest)
  const found: string[] = []
  read(source)
  return found

  /** In the order of the text. Whatever runs later by itself begins anew. */
  function read(node: ts.Node, run = { isLate: false }) {
    const own = ts.isFunctionLike(node) ? { isLate: false } : run
    ts.forEachChild(node, (child) => read(child, own))
    if (ts.isAwaitExpression(node)) own.isLate ||= !isQuick.test(nameOf(node.expression))
    if (!ts.isCallExpression(node)) return
    const name = nameOf(node)
    if (name.endsWith('isTop')) own.isLate = false
    const onlyTells = name === 'showModal' && node.getText(source).includes('showCancel: false')
    if (!own.isLate || !opens.test(name) || onlyTells) return
    const { line } = source.getLineAndCharacterOfPosition(node.getStart(source))
    found.push(`  src/${path}:${line + 1} ${name}`)
  }

  function nameOf(node: ts.Node) {
    return ts.isCallExpression(node) ? node.expression.getText(source) : ''
  }
}

/** In its place, so that the lines count. */
function scriptOf(text: string, path: string) {
  if (!path.endsWith('.vue')) return text
  const [head = '', script = ''] = text.split(/<script setup[^>]*>|<\/script>/)
  return head.replace(/[^\n]/g, '') + script
}
