import { done, type Subject, signedIn } from '../engine/subject'
import type { Person } from '../engine/world'
import { listCategories } from './catalogue'
import { minuteOf, stock } from './goods'
import { decidePrices } from './review'
import { settings } from './settings'
import { stockWares } from './wares'

export const FREE_FIRST_MINUTES = 5

/** What a listener sells, and for how much. */
export const prices: Subject = {
  paths: {
    ...settings,
    'teacher/Goods/getServiceListV5': signedIn(({ fields, me, world }) => {
      const seller = Number(fields.is_push_order) ? me : world.people[Number(fields.teacher_uid)]
      return done(seller ? listCategories(world, seller, Number(fields.service_id), Number(fields.services_type)) : [])
    }),
    'teacher/Goods/getMinuteData': ({ fields, me, world }) => {
      const listener = world.people[Number(fields.teacher_uid)]
      const isFirst = isFirstCallFree(listener, me)
      return done({
        minute_data: {
          is_minute: sellsMinutes(listener) ? 1 : 0,
          price: priceOf(listener),
          services_id: sellsMinutes(listener) ? minuteOf(world, listener).id : 0,
          is_order_frist: isFirst ? 1 : 0,
          first_order_minute: isFirst ? FREE_FIRST_MINUTES : 0,
        },
      })
    },
  },
  tables: () => ({ goods: {} }),
  cast(world) {
    stock(world)
    stockWares(world)
  },
  scenes: { crowd: stock },
  reviews: { price: decidePrices },
}

export const sellsMinutes = (person?: Person): boolean => Boolean(person?.listener?.isMinuteCall)

/** Yuan for a minute or, where no minutes are sold, for the smallest service. */
export const priceOf = (person?: Person): number => person?.listener?.price ?? 0

/** Some listeners give a person who has never paid the first minutes for free. */
export const isFirstCallFree = (person: Person | undefined, me?: Person): boolean =>
  Boolean(me && !me.has_paid && !me.identity_id && sellsMinutes(person) && person?.listener?.isFirstCallFree)
