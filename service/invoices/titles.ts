/*
 * Keeps the names and tax details that a person's invoices can be made out to, with companies and
 * persons apart. Text from the client goes through writeTitle, then into a new title or over one
 * that the person owns. Both ways end in setDefault, which keeps a kind from having two defaults.
 * An invoice holds its own text and no link to a title, so changes here do not reach it.
 */
import { cut } from '../engine/lists'
import { type Call, concerning, done, refuse, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Whom people's invoices name, the oldest first. */
    invoiceTitles: Title[]
  }
}

/**
 * The type and writeTitle both follow this list, so a part added here is also stored on titles and
 * invoices.
 */
const parts = ['name', 'taxpayer', 'address', 'contact', 'deposit_bank', 'account'] as const
export type TitleText = Record<(typeof parts)[number], string>

interface Title extends TitleText {
  id: number
  owner: number
  /** 0 a company, 1 a person. */
  type: number
  /** 1 for the default of its kind. */
  status: 0 | 1
}

/**
 * Someone else's title gets the same answer as one that does not exist.
 */
const ofOwn = concerning(
  ({ fields, me, world }) => world.invoiceTitles.find(({ id, owner }) => id === Number(fields.id) && owner === me.id),
  '抬头不存在或已删除',
)

export const titlePaths = {
  'user/InvoiceHead/getPageList': signedIn(({ fields, me, world }) => {
    // Without a type this is NaN, which matches no title, so the list comes back empty.
    const own = titlesOf(world, me, Number(fields.type))
    return done({ list: cut(own, fields), count: own.length })
  }),
  // Without a chosen one the first counts.
  'user/InvoiceHead/default': signedIn(({ fields, me, world }) => {
    const own = titlesOf(world, me, Number(fields.type))
    return done(own.find(({ status }) => status) ?? own[0] ?? null)
  }),
  'user/InvoiceHead/create': signedIn(({ fields, me, world }) => {
    const text = writeTitle(fields)
    if (!text.name) return refuse('请输入名称')
    addTitle(world, me, Number(fields.type) === 1 ? 1 : 0, text, Number(fields.status) === 1)
    return done({}, '添加成功')
  }),
  'user/InvoiceHead/read': ofOwn((_, title) => done(title)),
  'user/InvoiceHead/update': ofOwn(({ fields, me, world }, title) => {
    const text = writeTitle(fields)
    if (!text.name) return refuse('请输入名称')
    // Changes the stored object in place; id, owner and type stay as they were.
    Object.assign(title, text)
    setDefault(world, me, title, Number(fields.status) === 1)
    return done({}, '修改成功')
  }),
  'user/InvoiceHead/delete': ofOwn(({ world }, title) => {
    world.invoiceTitles = world.invoiceTitles.filter((one) => one !== title)
    return done({}, '删除成功')
  }),
}

const titlesOf = ({ invoiceTitles }: World, { id }: Person, kind: number) =>
  invoiceTitles.filter(({ owner, type }) => owner === id && type === kind)

/**
 * Picks the known parts one by one, so an id or owner among the fields cannot get into a title.
 */
export const writeTitle = (fields: Call['fields']) =>
  Object.fromEntries(parts.map((part) => [part, keepText(fields[part])])) as TitleText

export function addTitle(world: World, me: Person, type: 0 | 1, text: TitleText, isDefault = false) {
  // Titles are appended, so the last one has the highest id. An empty table starts at 701.
  const id = (world.invoiceTitles.at(-1)?.id ?? 700) + 1
  const title: Title = { ...text, id, owner: me.id, type, status: 0 }
  world.invoiceTitles.push(title)
  setDefault(world, me, title, isDefault)
}

/** There is one for each kind at most. */
function setDefault(world: World, me: Person, title: Title, isDefault: boolean) {
  // The title itself is among those cleared, so its own status has to be set after this loop. When
  // it is not to be the default, the others are left alone.
  if (isDefault) for (const other of titlesOf(world, me, title.type)) other.status = 0
  title.status = isDefault ? 1 : 0
}
