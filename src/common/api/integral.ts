import { post } from './endpoint'

export const integral = {
  POSTTEACHERLEVEL: post('integral/TeacherLevel/details'),
  POSTMYNOTICE: post<object, { teacher_integral?: string }>('integral/TeacherLog/getNotice'),
  POSTTEACHERLOG: post('integral/TeacherLog/getPageList'),
}
