import { toPlainText } from '@/platform/view/richText'

/**
 * Says what each member of a reply is. What the service sends is settled by it before anybody reads it: a list leaves
 * out the entries that cannot be read, and of a record whatever is missing is unknown.
 */
export type Shape = Word | List | Members
type List = readonly [Shape]
type Members = { readonly [name: string]: Shape }

interface Words {
  /** A whole number, also when it comes as text. A record that lacks it cannot be read. */
  id: number
  'id?': number | undefined
  /** As it was typed: the service keeps some signs as codes. Also when digits come as a number. Empty when it is missing. */
  text: string
  'text?': string | undefined
  /** Like an id: without one that is not empty there is no record. */
  'text!': string
  /** With the codes: markup, JSON, what `RichText` draws, and what goes back as it came. */
  kept: string
  'kept?': string | undefined
  /** Number or text as it came, for what is only shown or sent back. */
  value: string | number | undefined
  /** Also when it comes as text. Unknown when it is missing. */
  number: number | undefined
  /** Like an id: what is paid, for example. */
  'number!': number
  /** As a number, but 0 when it is missing. */
  count: number
  /** Milliseconds that are left, read as the moment at which they are over, by the phone's clock. 0 when none are. */
  end: number
  /** 1 and 0, too. Unknown when it is missing. */
  flag: boolean | undefined
  /** Whether anything came, whatever it is. A list with nothing in it is nothing, too. */
  some: boolean
  /** Whatever came. */
  raw: unknown
}
type Word = keyof Words

/** The type of what a shape reads. */
export type Shaped<S> = S extends Word
  ? Words[S]
  : S extends readonly [infer Entry]
    ? Shaped<Entry>[]
    : S extends Members
      ? Loose<{ -readonly [Name in keyof S]: Shaped<S[Name]> | (S[Name] extends Word ? never : undefined) }>
      : unknown

/** What may be missing may also be left out. */
type Loose<Values> = Omit<Values, Unsure<Values>> & Partial<Pick<Values, Unsure<Values>>>
type Unsure<Values> = { [Name in keyof Values]: undefined extends Values[Name] ? Name : never }[keyof Values]

/**
 * For a shape that has a name. Its type has the same one, and both are imported at once:
 *
 *     export const Track = shape({ id: 'id', title: 'text' })
 *     export type Track = Shaped<typeof Track>
 */
export const shape = <const S extends Shape>(members: S) => members

const nothing = Symbol('cannot be read')

/** What a value of the service says. Nothing when it cannot be read. The value itself stays as it came. */
export function readAs<const S extends Shape>(shape: S, value: unknown): Shaped<S> | undefined {
  const settled = settle(shape, value)
  return settled === nothing ? undefined : (settled as Shaped<S>)
}

function settle(shape: Shape, value: unknown): unknown {
  if (typeof shape === 'string') return words[shape](value)
  return isList(shape) ? settleList(shape[0], value) : settleRecord(shape, value)
}

const isList = (shape: Shape): shape is List => Array.isArray(shape)

function settleRecord(shape: Members, value: unknown) {
  if (typeof value !== 'object' || value === null) return nothing
  const sent = value as Record<string, unknown>
  let record = sent
  for (const name in shape) {
    const settled = settle(shape[name], sent[name])
    if (settled === nothing && typeof shape[name] === 'string') return nothing
    const member = settled === nothing ? undefined : settled
    if (member === sent[name]) continue
    // Most records come as they should be, and need no copy.
    if (record === sent) record = { ...sent }
    record[name] = member
  }
  return record
}

function settleList(shape: Shape, value: unknown): unknown {
  // So the service writes a list with nothing in it, too.
  if (value === '' || value === null) return []
  if (!Array.isArray(value)) return isNumbered(value) ? settleList(shape, Object.values(value)) : nothing
  // The service leaves a gap where something is gone.
  const sent = value.filter((entry) => entry !== null && entry !== '')
  const list = sent.map((entry) => settle(shape, entry)).filter((entry) => entry !== nothing)
  // If no entry can be read, the list counts as missing, not as empty.
  if (sent.length && !list.length) return nothing
  lengths.set(list, value.length)
  return list
}

/** So the service may write a list from which something has been taken out: a record, with the places for names. */
function isNumbered(value: unknown): value is object {
  const names = typeof value === 'object' ? Object.keys(value ?? {}) : []
  return names.length > 0 && names.every((name) => /^\d+$/.test(name))
}

const lengths = new WeakMap<object, number>()

/** How many entries the service sent, those that were left out included: a full page may be followed by another one. */
export const sentLength = (list: unknown[]) => lengths.get(list) ?? list.length

/** Whether all of these came. What somebody has never told comes without content, but it comes. */
export const holds = <Data extends object>(data: Data | undefined, ...names: (keyof Data)[]): data is Data =>
  data !== undefined && names.every((name) => name in data)

/** Whoever has never set any of this gets an answer without a single member. One with a part of them is incomplete. */
export const isUnset = (data: object | undefined) => data !== undefined && Object.keys(data).length === 0

const words: { [Name in Word]: (value: unknown) => Words[Name] | typeof nothing } = {
  id: (value) => readId(value) ?? nothing,
  'id?': readId,
  text: (value) => readText(value) ?? '',
  'text?': readText,
  'text!': (value) => readText(value) || nothing,
  kept: (value) => readKept(value) ?? '',
  'kept?': readKept,
  value: (value) => (typeof value === 'string' || typeof value === 'number' ? value : undefined),
  number: readNumber,
  'number!': (value) => readNumber(value) ?? nothing,
  count: (value) => readNumber(value) ?? 0,
  end(value) {
    const left = readNumber(value) ?? 0
    return left > 0 ? Date.now() + left : 0
  },
  flag(value) {
    const number = readNumber(value)
    return number === undefined ? undefined : number > 0
  },
  some: (value) => Boolean(Array.isArray(value) ? value.length : value),
  raw: (value) => value,
}

function readText(value: unknown) {
  const kept = readKept(value)
  return kept && toPlainText(kept)
}

function readKept(value: unknown) {
  if (typeof value === 'string') return value
  return typeof value === 'number' ? String(value) : undefined
}

/** The commas of "1,299.00". */
const THOUSANDS = /(\d),(?=\d{3}(?!\d))/g

function readNumber(value: unknown) {
  const isNumeric =
    typeof value === 'number' || typeof value === 'boolean' || (typeof value === 'string' && value.trim())
  const number = isNumeric ? Number(typeof value === 'string' ? value.replace(THOUSANDS, '$1') : value) : Number.NaN
  return Number.isFinite(number) ? number : undefined
}

function readId(value: unknown) {
  const id = typeof value === 'boolean' ? undefined : readNumber(value)
  return Number.isSafeInteger(id) ? id : undefined
}
