import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { addVisit } from '../relations'
import { activity } from './activity'
import { board } from './board'
import { addProfiles } from './cast'
import { asListener, asUserPage, figuresOf } from './profile'
import { drawCode } from './shared'

const SUSPENDED = 6

/** What the service shows of a person to others. */
export const personal: Subject = {
  paths: {
    'user/User/getPersonInfo': ({ fields, me, world }) => {
      const person = world.people[Number(fields.id)]
      if (!person) return refuse('对方不存在或已注销')
      if (me && me !== person) addVisit(world, person, me)
      return done(asUserPage(world, person, me))
    },
    'user/User/getTeacherPersonalV3': ({ fields, me, world }) => {
      const person = world.people[Number(fields.uid)]
      if (!person?.listener) return refuse('倾听师不存在')
      if (me && me !== person) addVisit(world, person, me)
      return done(asListener(world, { ...person, listener: person.listener }, me))
    },
    'order/Order/getPersonalAssemble': ({ fields, me, world }) => {
      const person = world.people[Number(fields.user_id)]
      if (!person?.listener) return refuse('倾听师不存在')
      return done(figuresOf(world, { ...person, listener: person.listener }, me))
    },
    'teacher/Teacher/hidden': ({ fields, world }) =>
      done({ type: world.people[Number(fields.uid)]?.isSuspended ? SUSPENDED : 0 }),
    'teacher/Teacher/teacherHomePageUv': () => done(),
    'user/UserFollow/getHomeFollow': signedIn(({ fields, me }) =>
      done({ status: me.following?.includes(Number(fields.fid)) ? 1 : 0 }),
    ),
    'user/UserSetup/callOnline': signedIn(({ fields, world }) =>
      world.people[Number(fields.tid)]?.listener ? done() : refuse('倾听师不存在'),
    ),
    'user/User/getShareCode': ({ fields, origin, world }) => {
      const person = world.people[Number(fields.uid)]
      if (!person?.listener) return refuse('倾听师不存在')
      const url = `${origin}/#/pages/module_my/personal?id=${person.id}&auth=1`
      const title = `${person.nickname}在Velqa，想说的话可以讲给TA听`
      return done({ url, title, bg_path: '/static/poster/listener.png', path: drawCode(url) })
    },
    ...activity.paths,
    ...board.paths,
  },
  tables: board.tables,
  cast(world) {
    addProfiles(world)
    activity.cast(world)
    board.cast(world)
  },
}
