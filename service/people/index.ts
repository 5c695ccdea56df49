import { done, type Subject, signedIn } from '../engine/subject'
import { users } from './cast'
import { crowd } from './crowd'
import { addPerson, asUser } from './person'

/** Everybody who has an account, as others and they themselves see them. */
export const people: Subject = {
  paths: {
    'user/User/getV3UserInfo': signedIn(({ fields, me, world }) => {
      const person = world.people[fields.user_id] ?? me
      const { phone, ...shown } = asUser(person)
      return done({ user: person === me ? { ...shown, phone } : shown })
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
