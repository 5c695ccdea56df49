/*
 * Carries out the decision on a changed piece of a profile. A value waits in person.changes;
 * decide takes it out and either publishes it by the rule of its item or keeps it in
 * person.refused. The item names hold this together, being the keys of both stores, of the rules
 * and of the exported decisions.
 */
import type { Reach } from '../engine/subject'
import type { Person } from '../engine/world'
import { notify } from '../notices/notice'
import type { Review } from '../reviews'

/** Whatever of a profile is looked at before others see it. */
interface Reviewed {
  headimg: string
  nickname: string
  information: string
  edu_img: string
  background_img: string[]
  /** Papers that were added, or titles with all that prove them. */
  certificatel: { added?: string[]; papers?: Papers }
}
/** What somebody may call themselves, since when, and by which papers. */
export interface Papers {
  skill_title: { title: string; is_auth: number }[]
  certificate: { url?: string; path?: string }[]
  certificate_source: { url?: string; path?: string }[]
  certificate_time: string
  work: number
}
export type Changes = Partial<Reviewed>
type Item = keyof Reviewed

interface Rules<Value> {
  name: string
  /** Where it is changed again. */
  url: string
  publish(person: Person, value: Value): void
}

/**
 * The mapped type demands a rule for each key of Reviewed, so a new item does not compile until it
 * can be published.
 */
const items: { [Name in Item]: Rules<Reviewed[Name]> } = {
  headimg: {
    name: '头像',
    url: 'module_my/qsinformation',
    publish(person, head) {
      person.headimg = head
    },
  },
  nickname: {
    name: '昵称',
    url: 'module_my/qsinformation',
    publish(person, name) {
      person.nickname = name
    },
  },
  information: {
    name: '个人简介',
    url: 'module_my/qsinformation',
    publish(person, introduction) {
      if (person.listener) person.listener.introduction = introduction
      else person.about = { ...person.about, introduction }
    },
  },
  edu_img: {
    name: '学历证书',
    url: 'module_my/otheruserinfo?type=2',
    publish(person, education_img) {
      person.about = { ...person.about, education_img }
    },
  },
  background_img: {
    name: '风采照片',
    url: 'module_my/mainPageBg',
    publish(person, photos) {
      // The head is put in front here, since the waiting list holds just the other photos.
      person.photos = [person.headimg, ...photos]
    },
  },
  certificatel: {
    name: '证书',
    url: 'module_my/title_certificate',
    publish(person, { added = [], papers }) {
      // Papers go first because showPapers replaces the certificates. With two in the papers and
      // one added, three remain; the other way round the added one would be lost.
      if (papers) showPapers(person, papers)
      person.certificates = [...(person.certificates ?? []), ...added]
    },
  },
}

/** Only the copies are for everybody. */
export function showPapers(person: Person, papers: Papers) {
  person.papers = papers
  person.certificates = papers.certificate.map(({ path, url }) => path || url || '')
  if (person.listener) person.listener.titles = papers.skill_title.map(({ title }) => title)
}

/** What comes of the decisions, by the item's name. */
export const decisions = Object.fromEntries(
  (Object.keys(items) as Item[]).map((item) => [item, (reach: Reach, review: Review) => decide(reach, review, item)]),
)

function decide(reach: Reach, { id, result, msg }: Review, item: Item) {
  const person = reach.world.people[Number(id)]
  // Takes the decided item out and leaves the other waiting ones untouched.
  const { [item]: value, ...others } = person.changes ?? {}
  person.changes = others
  // Approval clears an earlier refusal of this item, while a refusal keeps the value for its owner
  // to correct.
  person.refused = { ...person.refused, [item]: result === 1 ? undefined : value }
  const { name, url, publish } = items[item]
  // The cast is needed because TypeScript cannot tie the type of value to the rule picked by item.
  if (result === 1 && value !== undefined) (publish as (person: Person, value: unknown) => void)(person, value)
  const text = result === 1 ? `您修改的${name}已通过审核。` : `您修改的${name}未通过审核：${msg}`
  notify(reach, person.id, { kind: 'system', title: '资料审核', text, user_content: { jpush_type: 0, url } })
}
