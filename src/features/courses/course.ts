import { type Shaped, shape } from '@/common/api/shape'
import { pages } from '@/platform/pages/stack'

export const Course = shape({
  id: 'id',
  /** 1 a series, else a single course. */
  type: 'number',
  name: 'text',
  list_cover: 'text?',
  price: 'value',
  origin_price: 'value',
  instructor: 'text?',
  total_lectures: 'value',
  learn_num: 'value',
  /** Bought: then nobody needs its price. */
  is_buy: 'flag',
})
export type Course = Shaped<typeof Course>

export const openCourse = ({ id, type }: Course) =>
  pages.push(type === 1 ? 'pages/module_home/course/series' : 'pages/module_home/course/details', { id })
