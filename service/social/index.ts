import { toRow } from '../articles'
import { pageOf } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { exams, toEntry as toExam } from '../exams/exams'
import { asCard, findPackage, packagesIn } from '../packages/package'
import { fansOf, follows, visitsTo } from '../relations'

type Fields = Record<string, unknown>

/** Who follows whom, and what people keep. */
export const social: Subject = {
  paths: {
    'user/UserFollow/getFocus': signedIn(({ fields, me, world }) => {
      const ids = personOf(world, fields, me).following ?? []
      return done(pageOf(ids, fields, (id) => toEntry(world.people[id])))
    }),
    'user/UserFollow/getFans': signedIn(({ fields, me, world }) => {
      const person = personOf(world, fields, me)
      return done(pageOf(fansOf(world, person), fields, toEntry))
    }),
    'user/UserVisitors/getVisitors': signedIn(({ fields, me, world }) => {
      const visits = visitsTo(world, personOf(world, fields, me))
      return done(
        pageOf(visits, fields, ({ fans_id }) => {
          const visitor = world.people[fans_id]
          const isFollowed = follows(me, visitor)
          return { ...toEntry(visitor), grey: isFollowed, massText: isFollowed ? '取消关注' : '关注' }
        }),
      )
    }),
    'user/PotentialCustomers/getPageList': signedIn(({ fields, me, world }) =>
      done(pageOf(me.customers ?? [], fields, (id) => toEntry(world.people[id]))),
    ),
    'user/Collection/getCollection': signedIn(({ fields, me, world }) => {
      const toText = (key: string) => {
        const [kind, id] = key.split('-') as ['article' | 'case', string]
        const { picture, title, content, author, time } = toRow(world, kind, Number(id))
        const article_type = kind === 'article' ? 1 : 2
        return { id: Number(id), img: picture, name: title, text: content, author, publish_time: time, article_type }
      }
      return done(pageOf(me.collectedTexts ?? [], fields, toText))
    }),
    'user/Goodcollection/getCollection': signedIn(({ fields, me, world }) => {
      const found = (me.packages ?? []).flatMap((id) => findPackage(world, id) ?? [])
      const toPackage = (goods: (typeof found)[number]) => {
        const { id, logo, title, type_text } = asCard(world, goods)
        return { id, img: logo, name: title, text: `${type_text}套餐`, author: world.people[goods.uid].nickname }
      }
      return done(pageOf(found, fields, toPackage))
    }),
    'exam/Collect/getPageList': signedIn(({ fields, me }) => {
      const kept = exams.filter(({ id }) => me.keptExams?.includes(id))
      return done(pageOf(kept, fields, (exam) => ({ id: 70 + exam.id, question_id: exam.id, question: toExam(exam) })))
    }),
  },
  cast(world) {
    const { people } = world
    const helpers = Object.values(people).filter(({ listener, id }) => listener && id !== 27)
    people[15].following = helpers.slice(0, 18).map(({ id }) => id)
    for (const { id } of helpers.slice(2, 20)) people[id].following = [15, 27]
    people[27].following = [1006, 1004, ...helpers.slice(0, 16).map(({ id }) => id)]
    for (const id of [15, 27]) {
      people[id].collectedTexts = [
        ...Array.from({ length: 12 }, (_, at) => `article-${at + 1}`),
        ...['case-1', 'case-2', 'case-3'],
      ]
      // The first ones are there to be collected.
      people[id].packages = packagesIn(world)
        .map((goods) => goods.id)
        .slice(-16)
      people[id].keptExams = exams.map((exam) => exam.id)
    }
  },
}

declare module '../engine/world' {
  interface Person {
    /** Ids of the tests that somebody has kept. */
    keptExams?: number[]
  }
}

const personOf = (world: World, { uid }: Fields, me: Person) => world.people[Number(uid)] ?? me

const toEntry = ({ id, identity_id, headimg, nickname, online_state }: Person) => ({
  id,
  identity_id,
  img: headimg,
  name: nickname,
  sock_online: online_state,
})
