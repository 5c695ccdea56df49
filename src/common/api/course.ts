import { post } from './endpoint'
import type { PageFields } from './fields'
import type { OrderFields } from './order'

interface CoursePage extends PageFields {
  tab: number
  /** Whom the courses are for: 1 listeners, 2 everybody else. One's own are found without it. */
  role_type?: number
  keyword?: string
}

export const course = {
  GETCOURSECREATE: post<{ course_id: string; op: number }>('course/Collect/create'),
  GETCOURSEDETAILS: post<{ id: string }>('course/Course/getDetails'),
  GETCOURSEMYLIST: post<CoursePage>('course/Course/getMyPageList'),
  GETCOURSELIST: post<CoursePage>('course/Course/getPageList'),
  GETCOURSEORDERCREATE: post<OrderFields & { course_id: string }>('course/Order/create'),
}
