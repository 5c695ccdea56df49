/*
 * Sets up the table of people and fills it through `addPerson`, with the named users at the start.
 */
import { done, type Subject } from '../engine/subject'
import { users } from './cast'
import { crowd } from './crowd'
import { addPerson } from './person'

/** Everybody who has an account. */
export const people: Subject = {
  paths: {
    'user/User/getTeacherPersonal': ({ fields, world }) => done({ birthday: world.people[fields.uid]?.birthday ?? '' }),
  },
  tables: () => ({ people: {} }),
  cast(world) {
    for (const user of users) addPerson(world, user)
  },
  scenes: {
    // Added on top of the cast only when this scene is played.
    crowd(world) {
      for (const user of crowd) addPerson(world, user)
    },
  },
}
