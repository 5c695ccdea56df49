import { about } from './about'
import { articles } from './articles'
import { coupon } from './coupon'
import { course } from './course'
import { exam } from './exam'
import { helps } from './helps'
import { im } from './im'
import { integral } from './integral'
import { match } from './match'
import { mes } from './mes'
import { order } from './order'
import { payment } from './payment'
import { promotion } from './promotion'
import { rtc } from './rtc'
import { search } from './search'
import { shop } from './shop'
import { slide } from './slide'
import { stats } from './stats'
import { system } from './system'
import { teacher } from './teacher'
import { user } from './user'

/** Every request that the service answers, by name. */
export const api = {
  ...user,
  ...teacher,
  ...order,
  ...payment,
  ...coupon,
  ...shop,
  ...integral,
  ...im,
  ...mes,
  ...rtc,
  ...system,
  ...articles,
  ...search,
  ...helps,
  ...exam,
  ...course,
  ...about,
  ...match,
  ...slide,
  ...promotion,
  ...stats,
}
