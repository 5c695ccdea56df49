import { done, type Subject } from '../engine/subject'
import { exams as all } from './exams'

/** Psychological tests. */
export const exams: Subject = {
  paths: {
    'exam/Banner/getList': () =>
      done([{ id: 1901, image: '/uploads/banner/三分钟看看你的压力.png', url_xcx: 'module_home/exam/details?id=1' }]),
    'exam/Question/getPageList': ({ fields }) => {
      const length = Number(fields.limit) || 10
      const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
      return done({ list: all.slice(start, start + length), count: all.length })
    },
  },
}
