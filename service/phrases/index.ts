import { nextId } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    /** What this one often writes, the favourite first. Absent until somebody changes the list that all begin with. */
    phrases?: Phrase[]
  }
}

interface Phrase {
  id: number
  content: string
}

const LONGEST = 200

/** What people keep to send it with one tap. */
export const phrases: Subject = {
  paths: {
    'im/ImFastrep/index': signedIn(({ me }) => done(phrasesOf(me))),
    'im/ImFastrep/create': signedIn(({ fields, me }) => {
      const content = keepText(fields.content)
      if (!content.trim() || String(fields.content).length > LONGEST) return refuse('请输入1到200个字')
      const known = phrasesOf(me)
      me.phrases = [...known, { id: nextId(known.map(({ id }) => id)), content }]
      return done()
    }),
    'im/ImFastrep/update': ofOwn(({ phrase, all, fields }) => {
      const content = keepText(fields.content)
      if (!content.trim() || String(fields.content).length > LONGEST) return '请输入1到200个字'
      return all.map((one) => (one === phrase ? { ...phrase, content } : one))
    }),
    'im/ImFastrep/delete': ofOwn(({ phrase, all }) => all.filter((one) => one !== phrase)),
    'im/ImFastrep/setupTop': ofOwn(({ phrase, all }) => [phrase, ...all.filter((one) => one !== phrase)]),
  },
}

/** Changes the list that holds the phrase, or tells why not. */
function ofOwn(change: (own: { phrase: Phrase; all: Phrase[]; fields: Record<string, unknown> }) => Phrase[] | string) {
  return signedIn(({ fields, me }) => {
    const all = phrasesOf(me)
    const phrase = all.find(({ id }) => id === Number(fields.id))
    if (!phrase) return refuse('常用语不存在或已删除')
    const changed = change({ phrase, all, fields })
    if (typeof changed === 'string') return refuse(changed)
    me.phrases = changed
    return done()
  })
}

const phrasesOf = (me: Person): Phrase[] =>
  me.phrases ?? (me.identity_id ? first.listener : first.user).map((content, at) => ({ id: at + 1, content }))

const first = {
  user: ['好的，谢谢老师', '我想一想再回复你', '现在不方便打电话，可以打字聊吗'],
  listener: [
    '你好，我在。慢慢说，不着急。',
    '听起来这段时间你一个人扛了很多。',
    '我正在通话中，结束后马上回复你。',
    '今天先好好休息，想说的时候随时找我。',
  ],
}
