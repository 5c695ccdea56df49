/*
 * Keeps the short lines a user can send to a listener with one tap, and lets the listener add and
 * delete them. Each call reads through phrasesOf, which gives the shared defaults while nothing is
 * stored on the person. The first change writes a whole array, defaults included, and from then on
 * that listener's list stands alone.
 */
import { nextId } from '../engine/lists'
import { done, refuse, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    /** What users can send this listener with one tap. Absent until the listener changes what all begin with. */
    guidePhrases?: GuidePhrase[]
  }
}

interface GuidePhrase {
  id: number
  content: string
}

const LONGEST = 8

/** For whoever does not know how to begin. */
export const guidePhrases = {
  'im/ImGuidelanguage/index': signedIn(({ fields, me, world }) => {
    const owner = fields.uid ? world.people[Number(fields.uid)] : me
    return done(owner?.listener ? phrasesOf(owner) : [])
  }),
  'im/ImGuidelanguage/create': signedIn(({ fields, me }) => {
    const typed = String(fields.content ?? '').trim()
    if (!me.listener) return refuse('只有倾听师可以设置')
    if (!typed || typed.length > LONGEST) return refuse(`请输入1到${LONGEST}个字`)
    const content = keepText(typed)
    const known = phrasesOf(me)
    me.guidePhrases = [...known, { id: nextId(known.map(({ id }) => id)), content }]
    return done()
  }),
  'im/ImGuidelanguage/delete': signedIn(({ fields, me }) => {
    const known = phrasesOf(me)
    const kept = known.filter(({ id }) => id !== Number(fields.id))
    if (kept.length === known.length) return refuse('引导语不存在或已删除')
    // Deleting default 3 from an untouched list stores the other five. Deleting the last one
    // stores an empty array, which ?? lets through, so the defaults do not return.
    me.guidePhrases = kept
    return done()
  }),
}

const phrasesOf = (person: Person): GuidePhrase[] =>
  person.guidePhrases ?? first.map((content, at) => ({ id: at + 1, content }))

const first = ['现在方便聊吗？', '我心里很乱', '不知从何说起', '睡不着想聊聊', '和对象吵架了', '怎么收费？']
