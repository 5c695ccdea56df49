import { post } from './endpoint'

export const course = {
  GETCOURSECREATE: post('course/Collect/create'),
  GETCOURSEDETAILS: post('course/Course/getDetails'),
  GETCOURSEMYLIST: post('course/Course/getMyPageList'),
  GETCOURSELIST: post('course/Course/getPageList'),
  GETCOURSEORDERCREATE: post('course/Order/create'),
}
