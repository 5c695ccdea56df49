/*
 * Takes complaints and proposals from signed-in people and appends them to the world's
 * suggestions.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'

declare module '../engine/world' {
  interface World {
    /** What people have told the service, the newest last. */
    suggestions: { by: number; type: string; message: string; object: string; pic: string; phone: string }[]
  }
}

/** Complaints and proposals. */
export const feedback: Subject = {
  paths: {
    'user/Suggest/create': signedIn(({ fields, me, world }) => {
      // The names must stay in the same order as the variables on the left. A missing field
      // becomes an empty text.
      const [type, message, object, pic, phone] = ['type', 'message', 'object', 'pic', 'phone'].map((name) =>
        keepText(String(fields[name] ?? '')),
      )
      // object and pic may stay empty.
      if (!type || !message || !phone) return refuse('请把反馈填写完整')
      world.suggestions.push({ by: me.id, type, message, object, pic, phone })
      return done({}, '提交成功')
    }),
  },
  tables: () => ({ suggestions: [] }),
}
