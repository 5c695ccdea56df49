import { addBanners } from '../banners'
import { enlist, pageOf } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { boughtBy, createOrder } from '../orders/order'
import { findWare } from '../prices/wares'
import { courses as all, lessonsOf } from './courses'

declare module '../engine/world' {
  interface Person {
    /** Ids of the courses that somebody has kept. */
    keptCourses?: number[]
  }
}

type Fields = Record<string, unknown>
const BOUGHT = 1
const COURSE_ORDER = 7
const CAMP_ORDER = 3

/** Films from which one learns: single ones, and series. */
export const courses: Subject = {
  paths: {
    'course/Course/getPageList': ({ fields, me, world }) => {
      return done(pageOf(all.filter(matches(fields)), fields, (course) => toCard(world, course, me)))
    },
    'course/Course/getMyPageList': signedIn(({ fields, me, world }) => {
      const isOwn = ({ id }: { id: number }) =>
        Number(fields.tab) === BOUGHT ? hasBought(world, me, id) : me.keptCourses?.includes(id)
      const found = all.filter(isOwn).filter(matches(fields))
      return done(pageOf(found, fields, (course) => toCard(world, course, me)))
    }),
    'course/Course/getDetails': signedIn(({ fields, me, world }) => {
      const course = all.find(({ id }) => id === Number(fields.id))
      if (!course) return refuse('课程已下架')
      return done({
        course: { ...toCard(world, course, me), cover: course.list_cover },
        item: lessonsOf(course),
        data: {
          is_collect: me.keptCourses?.includes(course.id) ? 1 : 0,
          button: { pay_button: hasBought(world, me, course.id) ? 3 : 1 },
        },
      })
    }),
    'course/Order/create': signedIn(({ fields, me, world }) => {
      const course = all.find(({ id }) => id === Number(fields.course_id))
      const ware = findWare(world, 'COURSE')
      if (!course || !ware) return refuse('课程已下架')
      const { name, price } = course
      const order = { count: 1, coupon_id: 0, kind: COURSE_ORDER, note: String(course.id) } as const
      const { order_id, pay_status } = createOrder(world, me, { ...ware, name, price }, order)
      return done({ order_id, pay_status })
    }),
    'teacher/TeacherTrain/isOrder': signedIn(({ me, world }) => done({ is_order: hasPlace(world, me) ? 1 : 0 })),
    'course/Collect/create': signedIn(({ fields, me }) => {
      me.keptCourses = enlist(me.keptCourses, Number(fields.course_id), Number(fields.op) === 1)
      return done()
    }),
  },
  cast: (world) => addBanners(world, LEARNING, '每天十分钟，学会睡个好觉', '听课，也听见自己'),
}

/** Where the learning page's banners stand. */
const LEARNING = 21

const hasPlace = (world: World, me: Person) => boughtBy(world, me).some(({ kind }) => kind === CAMP_ORDER)

const matches =
  ({ keyword, role_type }: Fields) =>
  (course: (typeof all)[number]) =>
    (!keyword || course.name.includes(String(keyword))) && (!role_type || course.role_type === Number(role_type))

/** An order of a course says in its note which one it is. */
const hasBought = (world: World, me: Person | undefined, course: number) =>
  me !== undefined && boughtBy(world, me).some(({ kind, note }) => kind === COURSE_ORDER && note === String(course))

function toCard(world: World, course: (typeof all)[number], me?: Person) {
  return {
    ...course,
    instructor: '许清和',
    origin_price: Math.round(course.price * 2),
    total_lectures: lessonsOf(course).length,
    learn_num: 300 + course.id * 217,
    is_buy: hasBought(world, me, course.id) ? 1 : 0,
  }
}
