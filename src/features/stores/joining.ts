import { type Shaped, shape } from '@/common/api/shape'

/** What a business reads that would like to become a store. Only sections with a title are shown. */
export const Joining = shape({
  entryConditions: { title: 'text?', items: ['text'] },
  entryMethod: { title: 'text?', content: 'text?', pic_url: 'text?' },
  platformSupport: { title: 'text?', sections: [{ pic_url: 'text?', items: ['text'] }] },
  entryFee: {
    title: 'text?',
    /** Groups of rows; the first row of each names its columns. */
    table: [
      [{ time: 'text', platformStore: 'text', cooperationAuthorization: 'text', discount: 'text', total: 'text' }],
    ],
  },
  entryProcess: {
    title: 'text?',
    steps: [{ pic_url: 'text?', title: 'text' }],
    contactInfo: 'text?',
    /** A code to scan. */
    pic_url: 'text?',
  },
})
export type Joining = Shaped<typeof Joining>

/** Of the table, from left to right. */
export const columns = ['time', 'platformStore', 'cooperationAuthorization', 'discount', 'total'] as const
