import { done, refuse, type Subject, signedIn } from '../engine/subject'

declare module '../engine/world' {
  interface Person {
    /** Teenage mode, once the guardian has set a password. */
    teen?: { isOn: boolean; password: string }
  }
}

export const teenage: Subject = {
  paths: {
    'user/Teen/getStatus': signedIn(({ me }) =>
      done({ status: me.teen?.isOn ? 1 : 0, password_status: Boolean(me.teen?.password) }),
    ),
    'user/Teen/create': signedIn(({ fields, me }) => {
      if (me.teen) return refuse('监管密码已设置')
      if (!/^\d{6}$/.test(fields.password)) return refuse('请输入6位数字密码')
      me.teen = { isOn: true, password: fields.password }
      return done({}, '青少年模式开启成功')
    }),
    'user/Teen/setStatus': signedIn(({ fields, me }) => {
      if (me.teen?.password !== String(fields.password)) return done({ check_result: false })
      me.teen = { ...me.teen, isOn: Number(fields.status) === 1 }
      return done({ check_result: true })
    }),
  },
}
