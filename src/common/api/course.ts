import { post } from './endpoint'
import type { OrderFields } from './order'

export const course = {
  GETCOURSECREATE: post<{ course_id: string; op: number }>('course/Collect/create'),
  GETCOURSEDETAILS: post<{ id: string }>('course/Course/getDetails'),
  GETCOURSEMYLIST: post('course/Course/getMyPageList'),
  GETCOURSELIST: post('course/Course/getPageList'),
  GETCOURSEORDERCREATE: post<OrderFields & { course_id: string }>('course/Order/create'),
}
