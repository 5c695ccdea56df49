import { done, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { countAround } from '../relations'
import { storeOf } from '../wallet/store'
import { users } from './cast'
import { crowd } from './crowd'
import { addPerson, asUser } from './person'

/** Everybody who has an account, as others and they themselves see them. */
export const people: Subject = {
  paths: {
    'user/User/getV3UserInfo': signedIn(({ fields, me, world }) => {
      const person = world.people[fields.user_id] ?? me
      // What waits for its review is there for nobody else.
      const { phone, ...shown } = asUser(person === me ? { ...me, ...pickShown(me) } : person)
      return done(
        person === me
          ? { user: { ...shown, phone, phoned: hideDigits(phone), shop: storeOf(world, me) }, ...countsOf(world, me) }
          : { user: shown },
      )
    }),
    'user/User/getTeacherPersonal': ({ fields, world }) => done({ birthday: world.people[fields.uid]?.birthday ?? '' }),
  },
  tables: () => ({ people: {} }),
  cast(world) {
    for (const user of users) addPerson(world, user)
  },
  scenes: {
    crowd(world) {
      for (const user of crowd) addPerson(world, user)
    },
  },
}

const pickShown = ({ changes = {}, headimg, nickname }: Person) => ({
  headimg: changes.headimg ?? headimg,
  nickname: changes.nickname ?? nickname,
})

const hideDigits = (phone: string) => phone.replace(/^(.{3}).{4}/, '$1****')

/** What has gathered around somebody. */
const countsOf = (world: World, me: Person) => ({
  ...countAround(world, me),
  collection: [me.collectedTexts, me.packages, me.keptExams].reduce((sum, kept) => sum + (kept?.length ?? 0), 0),
  help: Object.values(world.posts).filter(({ by }) => by === me.id).length,
  answer: Object.values(world.answers).filter(({ by }) => by === me.id).length,
  customer: me.customers?.length ?? 0,
  red_point: 0,
})
