import { type Area, done } from '../area'

/** Start-up, reports and the state of connections. */
export const system: Area = {
  'system/System/getSystemV2': ({ world }) => {
    const { captcha, match, ...shown } = world.switches
    return done({ ...shown, match: { ...match, ...pickKnown(shown, match) } })
  },
  'system/System/init': () => done(),
  'system/System/clearCache': () => done({}, '清理成功'),
  'system/Websocket/isOnline': ({ fields, isConnected }) => done({ isOnline: isConnected(fields.client_id) ? 1 : 0 }),
  'system/FrontLog/create': () => done(),
  'stats/PageVisitor/create': () => done(),
  'stats/Desktop/create': () => done(),
  'promotion/User/activate': () => done(),
  'promotion/User/AdsService': () => done(),
  'user/UserLog/create': () => done(),
  'integral/TeacherLog/getNotice': () => done({ teacher_integral: '' }),
}

/** A switch of `match` can also be set by its bare name. */
const pickKnown = (switches: object, match: object) =>
  Object.fromEntries(Object.entries(switches).filter(([name]) => name in match))
