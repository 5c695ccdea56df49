import { done, type Subject } from '../engine/subject'
import { stores as all } from './stores'

/** Places in towns where listeners work. */
export const stores: Subject = {
  paths: {
    'shop/Shop/getPageList': ({ fields }) => {
      const length = Number(fields.limit) || 10
      const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
      return done({ list: all.slice(start, start + length), count: all.length })
    },
  },
}
