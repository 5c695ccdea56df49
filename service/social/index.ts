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
      const found = keptPackages(world, me)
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
    const others = Object.values(people).flatMap(({ listener, id }) => (listener && id !== 27 ? id : []))
    const sold = packagesIn(world).map(({ id }) => id)
    const texts = (kind: 'article' | 'case', count: number) =>
      Array.from({ length: count }, (_, at) => `${kind}-${at + 1}`)

    // More than one page of each. The first packages are there to be collected.
    Object.assign(people[15], {
      following: others.slice(0, 18),
      collectedTexts: [...texts('article', 12), ...texts('case', 3)],
      packages: sold.slice(-16),
      keptExams: exams.map(({ id }) => id),
    })
    Object.assign(people[27], {
      following: [1006, 1004, ...others.slice(0, 4)],
      collectedTexts: [...texts('case', 3), ...texts('article', 2)],
      packages: sold.slice(-2),
      keptExams: [4],
    })
    for (const id of [1002, 1003, 1004, 1006, 1007, 1009, ...others.slice(2, 18)]) people[id].following = [27]
    for (const id of [2005, 2009, 2014]) people[id].following = [15, 27]
  },
}

const keptPackages = (world: World, me: Person) => (me.packages ?? []).flatMap((id) => findPackage(world, id) ?? [])

/** All that the lists above hold. */
export const countFavourites = (world: World, me: Person) =>
  (me.collectedTexts?.length ?? 0) + keptPackages(world, me).length + (me.keptExams?.length ?? 0)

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
