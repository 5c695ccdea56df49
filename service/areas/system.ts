import { type Area, done } from '../area'

/** Start-up, reports and the state of connections. */
export const system: Area = {
  'system/System/getSystemV2': ({ world }) => {
    const { captcha, ...shown } = world.switches
    return done(shown)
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
