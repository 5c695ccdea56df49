import { done, type Subject } from '../engine/subject'
import { courses as all } from './courses'

/** Films from which one learns: single ones, and series. */
export const courses: Subject = {
  paths: {
    'course/Course/getPageList': ({ fields }) => {
      const found = all.filter(({ role_type }) => !fields.role_type || role_type === Number(fields.role_type))
      const length = Number(fields.limit) || 10
      const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
      return done({ list: found.slice(start, start + length), count: found.length })
    },
  },
}
