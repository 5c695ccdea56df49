import { done, type Subject } from '../engine/subject'
import type { Person } from '../engine/world'
import type { Listener } from '../listeners/listener'

const FREE_FIRST_MINUTES = 5

/** What a listener sells, and for how much. */
export const prices: Subject = {
  paths: {
    'teacher/Goods/getMinuteData': ({ fields, me, world }) => {
      const listener = world.people[Number(fields.teacher_uid)]?.listener
      const isFirst = listener ? isFirstCallFree(listener, me) : false
      return done({
        minute_data: {
          is_minute: listener?.isMinuteCall ? 1 : 0,
          price: listener?.price ?? 0,
          services_id: listener?.isMinuteCall ? Number(fields.teacher_uid) : 0,
          is_order_frist: isFirst ? 1 : 0,
          first_order_minute: isFirst ? FREE_FIRST_MINUTES : 0,
        },
      })
    },
  },
}

/** Some listeners give a person who has never paid the first minutes for free. */
export const isFirstCallFree = (listener: Listener, me?: Person): boolean =>
  Boolean(me && !me.has_paid && !me.identity_id && listener.isMinuteCall && listener.isFirstCallFree)
