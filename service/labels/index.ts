/*
 * Manages the short labels that a person puts on their own profile, in four kinds with their own
 * limits. Requests to add or choose labels are brought into one shape and pass through set, which
 * checks everything before it writes, so a refusal leaves the profile unchanged. Changing the
 * words of a label or deleting it goes by its id instead. The labels live on the person, and the
 * list is absent until the first one is stored.
 */
import { nextId } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    /** What a listener says of their service in a few words, the oldest first. */
    ownLabels?: Label[]
  }
}

/** 1 topics, 2 what people can ask of them, 3 anything else, 4 what they have lived through. */
type Kind = 1 | 2 | 3 | 4
interface Label {
  id: number
  kind: Kind
  text: string
  /** What they say about it. */
  raction: string
}

/**
 * Counted with length, as are the names, so a common Chinese character counts as one.
 */
const LONGEST_DECLARATION = 30
const longestName: Record<Kind, number> = { 1: 7, 2: 7, 3: 7, 4: 4 }
/**
 * Checked when labels are added: four topics and two new ones make 6, which is over 5 and refused.
 */
const most: Record<Kind, number> = { 1: 5, 2: 5, 3: 2, 4: 9 }
const FIRST_ID = 700

/**
 * Kind 3 has no list, so whatever is held there was typed by the person.
 */
const offered: Partial<Record<Kind, string[]>> = {
  1: ['失恋分手', '婚姻家庭', '职场压力', '亲子教育', '深夜失眠', '人际关系', '原生家庭', '考研考公', '自我成长'],
  2: ['分析师', '建议师', '聆听者', '调解人', '方案师', '传话筒', '聊天达人', '备忘录', '帮朋友下单'],
  4: [
    ...['感情经历', '婚姻经历', '家庭经历', '职场经历', '校园经历'],
    ...['同性经历', '亲子经历', '成长经历', '出国经历', '创业经历'],
  ],
}

export const labels: Subject = {
  paths: {
    'user/UserLabel/getMyLabel': signedIn(({ me }) =>
      done({ topic: held(me, 1), appeal: held(me, 2), personality: held(me, 3) }),
    ),
    'teacher/Setup/getUserInfo': signedIn(({ me }) => done({ user_label: held(me, 4) })),
    'user/UserLabel/read': signedIn(({ fields, me }) => {
      const kind = readKind(fields.label_id)
      const own = held(me, kind).map(({ text }) => text)
      const all = [...new Set([...(offered[kind] ?? []), ...own])]
      // The id is the place in this list and not the id of a stored label, so it does not serve
      // for deleting or for changing words.
      return done(all.map((text, place) => ({ id: place + 1, text, active: own.includes(text) ? 'true' : 'false' })))
    }),
    'user/UserLabel/addTopic': signedIn(({ fields, me, world }) => {
      const kind = readKind(fields.label_id)
      const content = String(fields.content ?? '')
      // What people can ask of them is chosen anew each time; a label of their own comes with words about it.
      return set(world, me, { kind, texts: readTexts(fields.label_name), content, isWhole: kind === 2 && !content })
    }),
    'teacher/Setup/addExperience': signedIn(({ fields, me, world }) => {
      const texts = readTexts(fields.label_name)
      // An empty choice has to stop here: with isWhole set it would take away all experiences.
      if (!texts?.length) return refuse('请选择标签')
      return set(world, me, { kind: 4, texts, content: String(fields.way ?? ''), isWhole: true })
    }),
    'user/UserLabel/updateDeclaration': signedIn(({ fields, me }) => {
      // Looks among the person's own labels, so an id that belongs to someone else is not found.
      const label = me.ownLabels?.find(({ id }) => id === Number(fields.id))
      const words = String(fields.desc ?? '')
      if (!label) return refuse('标签不存在或已删除')
      if (words.length > LONGEST_DECLARATION) return refuse('个性宣言最多30个字')
      label.raction = keepText(words)
      return done({}, '保存成功')
    }),
    'user/UserLabel/delete': signedIn(({ fields, me }) => {
      const { ownLabels = [] } = me
      me.ownLabels = ownLabels.filter(({ id }) => id !== Number(fields.id))
      // The list gets shorter if the id was there, and that decides the answer.
      return me.ownLabels.length < ownLabels.length ? done({}, '删除成功') : refuse('标签不存在或已删除')
    }),
  },
  cast({ people }) {
    people[27].ownLabels = told.map(([kind, text, raction], place) => ({ id: FIRST_ID + place, kind, text, raction }))
  },
}

/**
 * The list is new but the labels in it are the stored ones, so set can change their words through
 * it.
 */
const held = ({ ownLabels = [] }: Person, kind: Kind) => ownLabels.filter((label) => label.kind === kind)

/**
 * Turns "2" into 2, and a missing or unknown value into 3.
 */
const readKind = (value: unknown): Kind => ([1, 2, 3, 4] as const).find((kind) => kind === Number(value)) ?? 3

/**
 * Gives undefined for something that is not a list, and an empty text for an entry without one;
 * set refuses both. An empty list passes as a choice of nothing.
 */
function readTexts(list: unknown) {
  if (!Array.isArray(list)) return
  return [...new Set(list.map((entry) => String(entry?.text ?? '').trim()))]
}

interface Choice {
  kind: Kind
  texts?: string[]
  /** Words about them. Without any, those that a label has stay. */
  content: string
  /** Labels that are missing are given up. */
  isWhole: boolean
}

/**
 * With isWhole the texts replace what is held of this kind, otherwise they add to it. Labels that
 * stay keep their id, and those of other kinds are not touched.
 */
function set(world: World, me: Person, { kind, texts: typed, content: said, isWhole }: Choice) {
  const known = held(me, kind)
  // Stored texts went through keepText, so a typed one has to as well before the two are compared.
  const isOffered = (text: string) =>
    offered[kind]?.includes(text) || known.some((label) => label.text === keepText(text))
  // The limit on length applies to new wording; a text that is offered or already held passes
  // whatever its length.
  if (!typed || typed.some((text) => !text || (text.length > longestName[kind] && !isOffered(text))))
    return refuse('标签有误，请重新填写')
  if (said.length > LONGEST_DECLARATION) return refuse('最多输入30个字')
  const texts = typed.map(keepText)
  const content = keepText(said)

  const kept = isWhole ? known.filter(({ text }) => texts.includes(text)) : known
  const fresh = texts.filter((text) => !kept.some((label) => label.text === text))
  // Checked when something new comes in, so choosing among labels already held is not refused for
  // their number.
  if (fresh.length && kept.length + fresh.length > most[kind]) return refuse(`最多只能有${most[kind]}个标签`)

  // Words that come with new labels are about these.
  if (content && !fresh.length) for (const label of kept) if (texts.includes(label.text)) label.raction = content
  // Looks at everybody's labels and not just this person's, so that new ids do not repeat one in
  // use elsewhere.
  const all = Object.values(world.people).flatMap(({ ownLabels = [] }) => ownLabels)
  const next = nextId(all.map(({ id }) => id))
  me.ownLabels = [
    ...(me.ownLabels ?? []).filter((label) => label.kind !== kind || kept.includes(label)),
    ...fresh.map((text, place) => ({ id: next + place, kind, text, raction: content })),
  ]
  return done({}, '提交成功')
}

const told: [Kind, text: string, raction: string][] = [
  [1, '失恋分手', '先不急着放下，今晚我陪你坐一会儿。'],
  [1, '深夜失眠', '凌晨两点的安静有多吵，我知道。'],
  [2, '聆听者', '你说，我在。'],
  [2, '建议师', ''],
  [3, '回复很快', '一般三分钟内就会回你。'],
  [4, '感情经历', '七年的感情，也放下过一次。'],
  [4, '职场经历', '在外企做过八年人事。'],
]
