import { readdirSync, readFileSync } from 'node:fs'

export interface Section {
  title: string
  centent: { dings: string; text: string; proptext: string }[]
}

interface Agreement {
  title: string
  sections: Section[]
  /** A table of two columns; `further` stands behind it. */
  rows: { user1: string; reason1: string }[]
  further: Section[]
}

/** Line breaks in texts arrive like this. */
export const LINE_BREAK = '&lt;br&gt;'

const folder = new URL('texts/', import.meta.url)

/** By id: `texts/1.md` is agreement 1. */
export const texts: Record<string, Agreement> = Object.fromEntries(
  readdirSync(folder).map((file) => [file.replace('.md', ''), parse(readFileSync(new URL(file, folder), 'utf8'))]),
)

/**
 * Reads `# title`, `## section`, `**heading line**`, `> note` and `| left | right |`; any other line is text.
 * Blank lines part the entries of a section.
 */
function parse(source: string): Agreement {
  const agreement: Agreement = { title: '', sections: [], rows: [], further: [] }
  for (const block of source.split(/\n\s*\n/)) {
    const entry = { dings: '', text: '', proptext: '' }
    for (const line of block.split('\n').filter(Boolean)) {
      const [, mark, words] = line.match(/^(##?|>|\*\*|\|)?\s*(.*?)\s*(?:\*\*|\|)?$/) ?? []
      const target = agreement.rows.length ? agreement.further : agreement.sections
      if (mark === '#') agreement.title = words
      else if (mark === '##') target.push({ title: words, centent: [] })
      else if (mark === '|') agreement.rows.push(toRow(words))
      else if (mark === '**') entry.dings = words
      else if (mark === '>') entry.proptext = words
      else entry.text += entry.text ? LINE_BREAK + words : words
    }
    const section = (agreement.rows.length ? agreement.further : agreement.sections).at(-1)
    if (entry.dings || entry.text || entry.proptext) section?.centent.push(entry)
  }
  return agreement
}

function toRow(words: string) {
  const [user1, reason1] = words.split(/\s*\|\s*/)
  return { user1, reason1 }
}
