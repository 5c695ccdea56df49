import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { asUser } from '../people/person'

declare module '../engine/world' {
  interface Person {
    /** Changed settings by type code. */
    settings?: Record<string, 0 | 1>
    /** The account's deletion has been asked for. */
    leaving?: { id: number; reason: string }
  }
}

/** What a person sets of the own account, and how they leave. */
export const settings: Subject = {
  paths: {
    'user/User/getSetupContent': signedIn(({ me }) => {
      const { number, phone } = asUser(me)
      return done({ number, phone, title: phone ? '已绑定' : '未绑定', state: me.password ? 1 : 0 })
    }),
    'user/User/getV2SetupContent': signedIn(({ me }) => done({ identity_id: me.identity_id })),
    'user/UserSetup/setupV2': signedIn(({ me }) =>
      done(Object.entries({ ...defaults, ...me.settings }).map(([type, state]) => ({ type: Number(type), state }))),
    ),
    'user/UserSetup/insertUserSetup': signedIn(({ fields, me }) => {
      if (!(fields.type in defaults)) return refuse('没有这项设置')
      me.settings = { ...me.settings, [fields.type]: Number(fields.state) === 1 ? 1 : 0 }
      return done({}, '设置成功')
    }),
    'system/System/clearCache': () => done({}, '清理成功'),

    'user/AddDelete/reason': signedIn(() => done(reasons)),
    'user/AddDelete/cancel': signedIn(({ fields, me }) => {
      if (me.leaving) return done({}, '您已申请')
      me.leaving = { id: Number(fields.id), reason: String(fields.cancel_reason ?? '') }
      return done({}, '申请已提交，我们会在3个工作日内处理')
    }),
  },
}

/** Type code of each setting and how it stands at first: visits, new users, recommendations, no free calls. */
const defaults: Record<string, 0 | 1> = { 0: 1, 1: 1, 2: 1, 5: 0 }

const reasons = [
  { id: 1, name: '问题已经解决，暂时不需要了', type: 1 },
  { id: 2, name: '没有找到合适的倾听师', type: 1 },
  { id: 3, name: '收到的消息太多', type: 1 },
  { id: 4, name: '担心隐私安全', type: 1 },
  { id: 5, name: '想更换手机号重新注册', type: 1 },
  { id: 6, name: '其他原因', type: 2 },
]
