import { shape } from '@/common/api/shape'

/** A text of the service; `text` is its title. Its lists travel as JSON texts, or as an empty text. */
export const Agreement = shape({ text: 'text!', list: 'text', userlist: 'text', listone: 'text' })

/** A part of an agreement. Every text of an entry may be missing. */
export interface Section {
  title?: string
  centent?: {
    /** A heading line. */
    dings?: string
    /** The service's markup. */
    text?: string
    /** A note that must not be overlooked. */
    proptext?: string
  }[]
}

/** Sections from the JSON text in which they travel, be it a list or a single one. */
export function readSections(json = ''): Section[] {
  return readList<Section>(json).map(({ title, centent = [] }) => ({
    title,
    centent: centent.map((entry) => ({ ...entry, text: entry.text?.replaceAll(LINE_BREAK, '\n') })),
  }))
}

export const readList = <Item>(json = ''): Item[] => (json ? [JSON.parse(json)].flat() : [])

const LINE_BREAK = '&lt;br&gt;'
