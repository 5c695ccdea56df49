import { post } from './endpoint'

export const integral = {
  POSTTEACHERLEVEL: post('integral/TeacherLevel/details'),
  POSTMYNOTICE: post('integral/TeacherLog/getNotice'),
  POSTTEACHERLOG: post<{ page: number; limit: number }>('integral/TeacherLog/getPageList'),
}
