import { toRow } from '../articles'
import { done, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { exams, toEntry as toExam } from '../exams/exams'
import { asCard, findPackage, packagesIn } from '../packages/package'
import { follows, visitsTo } from '../relations'

type Fields = Record<string, unknown>

/** Who follows whom, and what people keep. */
export const social: Subject = {
  paths: {
    'user/UserFollow/getFocus': signedIn(({ fields, me, world }) => {
      const ids = personOf(world, fields, me).following ?? []
      return done(
        pageOf(
          ids.map((id) => toEntry(world.people[id])),
          fields,
        ),
      )
    }),
    'user/UserFollow/getFans': signedIn(({ fields, me, world }) => {
      const person = personOf(world, fields, me)
      const fans = Object.values(world.people).filter((one) => follows(one, person))
      return done(pageOf(fans.map(toEntry), fields))
    }),
    'user/UserVisitors/getVisitors': signedIn(({ fields, me, world }) => {
      const visits = visitsTo(world, personOf(world, fields, me))
      const visitors = visits.map(({ fans_id }) => world.people[fans_id])
      return done(
        pageOf(
          visitors.map((one) => ({
            ...toEntry(one),
            grey: follows(me, one),
            massText: follows(me, one) ? '取消关注' : '关注',
          })),
          fields,
        ),
      )
    }),
    'user/PotentialCustomers/getPageList': signedIn(({ fields, me, world }) =>
      done(
        pageOf(
          (me.customers ?? []).map((id) => toEntry(world.people[id])),
          fields,
        ),
      ),
    ),
    'user/Collection/getCollection': signedIn(({ fields, me, world }) => {
      const texts = (me.collectedTexts ?? []).map((key) => {
        const [kind, id] = key.split('-') as ['article' | 'case', string]
        const { picture, title, content, author, time } = toRow(world, kind, Number(id))
        const article_type = kind === 'article' ? 1 : 2
        return { id: Number(id), img: picture, name: title, text: content, author, publish_time: time, article_type }
      })
      return done(pageOf(texts, fields))
    }),
    'user/Goodcollection/getCollection': signedIn(({ fields, me, world }) => {
      const found = (me.packages ?? []).flatMap((id) => findPackage(world, id) ?? [])
      const cards = found.map((goods) => {
        const { id, logo, title, type_text } = asCard(world, goods)
        return { id, img: logo, name: title, text: `${type_text}套餐`, author: world.people[goods.uid].nickname }
      })
      return done(pageOf(cards, fields))
    }),
    'exam/Collect/getPageList': signedIn(({ fields, me }) => {
      const kept = exams.filter(({ id }) => me.keptExams?.includes(id))
      return done(
        pageOf(
          kept.map((exam) => ({ id: 70 + exam.id, question_id: exam.id, question: toExam(exam) })),
          fields,
        ),
      )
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

function pageOf<Item>(all: Item[], { page, limit }: Fields) {
  const length = Number(limit) || 15
  const start = (Math.max(1, Number(page) || 1) - 1) * length
  return { list: all.slice(start, start + length), count: all.length }
}
