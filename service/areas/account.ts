/*
 * Answers what concerns the own account: profile, settings, blacklist, the request to leave and
 * teenage mode. The handlers work on the `Person` that `signedIn` passes on, and they change that
 * object in place, so a later request with the same world sees the change. Only the look-up of a
 * birthday works without a token. Settings, blacklist and teenage mode may be absent on a person,
 * so each reader brings its own fallback.
 */
import { type Area, done, refuse, signedIn } from '../area'
import { asUser } from '../people'

/** What a person sees and sets of the own account. */
export const account: Area = {
  'user/User/getV3UserInfo': signedIn(({ fields, me, world }) => {
    // A missing or unknown `user_id` falls back to the person who asks. The comparison with `me`
    // below then decides whether the phone number is shown: it is left out for everybody else.
    const person = world.people[fields.user_id] ?? me
    const { phone, ...shown } = asUser(person)
    return done({ user: person === me ? { ...shown, phone } : shown })
  }),
  'user/User/getTeacherPersonal': ({ fields, world }) => done({ birthday: world.people[fields.uid]?.birthday ?? '' }),
  'user/Bill/purse': signedIn(({ me }) => done({ money: me.coins })),

  'user/User/getSetupContent': signedIn(({ me }) => {
    const { number, phone } = asUser(me)
    return done({ number, phone, title: phone ? '已绑定' : '未绑定', state: me.password ? 1 : 0 })
  }),
  'user/User/getV2SetupContent': signedIn(({ me }) => done({ identity_id: me.identity_id })),
  'user/UserSetup/setupV2': signedIn(({ me }) =>
    done(Object.entries({ ...settings, ...me.settings }).map(([type, state]) => ({ type: Number(type), state }))),
  ),
  'user/UserSetup/insertUserSetup': signedIn(({ fields, me }) => {
    // Only types with a default can be stored: 5 is taken, 3 is refused. `setupV2` lays what is
    // stored here over the defaults, so a person holds just the settings they have touched.
    if (!(fields.type in settings)) return refuse('没有这项设置')
    me.settings = { ...me.settings, [fields.type]: Number(fields.state) === 1 ? 1 : 0 }
    return done({}, '设置成功')
  }),

  'user/Blacklist/getList': signedIn(({ me, world }) =>
    done((me.blacklist ?? []).map((id) => ({ id, img: world.people[id].headimg, name: world.people[id].nickname }))),
  ),
  'user/Blacklist/delete': signedIn(({ fields, me }) => {
    // The list holds numbers while the field may come as text, hence the conversion. An id that is
    // not on the list, or a person without a list, gets the same success.
    me.blacklist = me.blacklist?.filter((id) => id !== Number(fields.id))
    return done({}, '移除成功')
  }),

  'user/AddDelete/reason': signedIn(() => done(reasons)),
  'user/AddDelete/cancel': signedIn(({ fields, me }) => {
    // A second request keeps the first reason and still answers with success.
    if (me.leaving) return done({}, '您已申请')
    me.leaving = { id: Number(fields.id), reason: String(fields.cancel_reason ?? '') }
    return done({}, '申请已提交，我们会在3个工作日内处理')
  }),

  'user/Teen/getStatus': signedIn(({ me }) =>
    done({ status: me.teen?.isOn ? 1 : 0, password_status: Boolean(me.teen?.password) }),
  ),
  'user/Teen/create': signedIn(({ fields, me }) => {
    // The record stays when the mode is switched off, so a password can be created once; after
    // that `setStatus` switches the mode both ways.
    if (me.teen) return refuse('监管密码已设置')
    if (!/^\d{6}$/.test(fields.password)) return refuse('请输入6位数字密码')
    me.teen = { isOn: true, password: fields.password }
    return done({}, '青少年模式开启成功')
  }),
  'user/Teen/setStatus': signedIn(({ fields, me }) => {
    // Without a teen record the left side is undefined, which equals no string, so the line below
    // can rely on a record. A wrong password is still a successful reply; the app has to read
    // `check_result`.
    if (me.teen?.password !== String(fields.password)) return done({ check_result: false })
    me.teen = { ...me.teen, isOn: Number(fields.status) === 1 }
    return done({ check_result: true })
  }),
}

/** Type code of each setting and how it stands at first: visits, new users, recommendations, no free calls. */
const settings: Record<string, 0 | 1> = { 0: 1, 1: 1, 2: 1, 5: 0 }

const reasons = [
  { id: 1, name: '问题已经解决，暂时不需要了', type: 1 },
  { id: 2, name: '没有找到合适的倾听师', type: 1 },
  { id: 3, name: '收到的消息太多', type: 1 },
  { id: 4, name: '担心隐私安全', type: 1 },
  { id: 5, name: '想更换手机号重新注册', type: 1 },
  { id: 6, name: '其他原因', type: 2 },
]
