import { post } from './endpoint'
import type { PageFields } from './fields'

export const integral = {
  POSTTEACHERLEVEL: post('integral/TeacherLevel/details'),
  POSTMYNOTICE: post('integral/TeacherLog/getNotice'),
  POSTTEACHERLOG: post<PageFields>('integral/TeacherLog/getPageList'),
}
