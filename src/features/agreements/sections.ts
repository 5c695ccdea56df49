import { readAs, type Shape, type Shaped, shape } from '@/common/api/shape'

/** A text of the service; `text` is its title. Its lists travel as JSON texts, or as an empty text. */
export const Agreement = shape({ text: 'text', list: 'kept', userlist: 'kept', listone: 'kept' })

/** A part of an agreement, line by line: a heading, the service's markup, and a note that must not be overlooked. */
const Section = shape({ title: 'text?', centent: [{ dings: 'text?', text: 'kept?', proptext: 'text?' }] })
export type Section = Shaped<typeof Section>

export const readSections = (json?: string): Section[] =>
  readList(Section, json)
    .map(({ title, centent = [] }) => ({
      title,
      centent: centent.map((line) => ({ ...line, text: line.text?.replaceAll(LINE_BREAK, '\n') })),
    }))
    .filter(({ title, centent }) => title || centent.length)

/** What can be read of a JSON text, be it a list or a single entry. A page that has nothing to show has failed. */
export function readList<const Entry extends Shape>(entry: Entry, json = ''): Shaped<Entry>[] {
  if (!json) return []
  try {
    return (readAs([entry], [JSON.parse(json.replace(QUOTED, escapeBreaks))].flat()) ?? []) as Shaped<Entry>[]
  } catch (error) {
    console.warn('A text of the service cannot be read', error)
    return []
  }
}

const LINE_BREAK = '&lt;br&gt;'
const QUOTED = /"(?:[^"\\]|\\.)*"/gs
/** Whoever writes these texts may leave line breaks as they are. */
const escapeBreaks = (quoted: string) =>
  quoted.replace(/[\n\r\t]/g, (sign) => ({ '\n': '\\n', '\r': '\\r' })[sign] ?? '\\t')
