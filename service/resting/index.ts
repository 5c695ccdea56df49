/*
 * Lets listeners keep their rest periods and set up the replies that go out in their name. Both
 * live on the person, in `me.rests` and `me.replies`; `repliesOf` supplies defaults while no
 * replies are saved. Input is checked before anything is written, so a refused request changes
 * nothing. `replyForListener` later reads the saved texts and switches.
 */
import { nextId } from '../engine/lists'
import { done, forListeners, refuse, type Subject } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Rest } from '../listeners/rest'
import { repliesOf } from './replies'

const LONGEST = 140
const NO_REST = '休息时间不存在或已删除'

/** The hours in which a listener rests, and what is written for them meanwhile. */
export const resting: Subject = {
  paths: {
    'teacher/UserRest/index': forListeners(({ me }) => done(me.rests ?? [])),
    'teacher/UserRest/create': forListeners(({ fields, me }) => {
      const times = readTimes(fields)
      if (!times) return refuse('请选择休息时间')
      const known = me.rests ?? []
      me.rests = [...known, { id: nextId(known.map(({ id }) => id)), ...times }]
      return done()
    }),
    'teacher/UserRest/update': forListeners(({ fields, me }) => {
      const rest = me.rests?.find(({ id }) => id === Number(fields.id))
      const times = readTimes(fields)
      if (!rest || !times) return refuse(rest ? '请选择休息时间' : NO_REST)
      Object.assign(rest, times)
      return done()
    }),
    'teacher/UserRest/delete': forListeners(({ fields, me }) => {
      if (!me.rests?.some(({ id }) => id === Number(fields.id))) return refuse(NO_REST)
      me.rests = me.rests.filter(({ id }) => id !== Number(fields.id))
      return done()
    }),

    'teacher/Autorep/getInfo': forListeners(({ me }) => {
      const [text1, text2, text3, text4] = repliesOf(me).texts
      return done({ text1, text2, text3, text4 })
    }),
    'teacher/Autorep/create': forListeners(({ fields, me }) => {
      const typed = [fields.text1, fields.text2, fields.text3, fields.text4].map((text) => String(text ?? ''))
      // Measured on the raw text, before `keepText`, and for all four together: 140 passes, while
      // a single text of 141 keeps the other three from being saved too.
      if (typed.some((text) => text.length > LONGEST)) return refuse(`每条最多${LONGEST}个字`)
      const [one, two, three, four] = typed.map(keepText)
      // `repliesOf` may hand out defaults that are stored nowhere, so the result has to be
      // assigned back. The spread keeps the switches and the `given` times.
      me.replies = { ...repliesOf(me), texts: [one, two, three, four] }
      return done({}, '保存成功')
    }),
    'teacher/Autorep/getAutoReply': forListeners(({ me }) => {
      const { is_first_reply, is_rest_reply } = repliesOf(me)
      return done({ is_first_reply, is_rest_reply })
    }),
    'teacher/Autorep/setAutoReply': forListeners(({ fields, me }) => {
      const flag = (value: unknown) => (Number(value) === 1 ? 1 : 0)
      const switches = {
        is_first_reply: flag(fields.is_first_reply),
        is_rest_reply: flag(fields.is_rest_reply),
      } as const
      me.replies = { ...repliesOf(me), ...switches }
      return done()
    }),
  },
}

function readTimes(fields: Record<string, unknown>): Omit<Rest, 'id'> | undefined {
  const [start_time, end_time] = [fields.start_time, fields.end_time].map(String)
  // Two digits each on a 24-hour clock: '07:05' passes, '7:05' and '24:00' do not, and a missing
  // field fails as the text 'undefined'. The two times are not compared, so 23:00 to 07:00 is
  // accepted.
  const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text)
  return isTime(start_time) && isTime(end_time) ? { start_time, end_time } : undefined
}
