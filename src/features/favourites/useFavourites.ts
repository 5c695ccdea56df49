import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { pages } from '@/platform/pages/stack'

/** An article, a package or a test that somebody has kept. Tests have their own record within. */
export const Favourite = shape({
  id: 'id',
  img: 'text?',
  name: 'text',
  text: 'kept?',
  author: 'text?',
  publish_time: 'value',
  /** 1 an article, 2 a case. */
  article_type: 'number',
  question_id: 'id?',
  question: { cover_images: 'text?', name: 'text', introduction: 'kept?' },
})
export type Favourite = Shaped<typeof Favourite>

const PAGE_LENGTH = 15

const kinds = [
  {
    title: '文章',
    ask: api.POSTCOLLECTION,
    open({ id, article_type }: Favourite) {
      const pageType = ['', 'article', 'case'][article_type ?? 0]
      if (pageType) pages.push('pages/module_home/content', { id, pageType })
    },
  },
  {
    title: '套餐',
    ask: api.POSTMYCOLLECTION,
    open: ({ id }: Favourite) => pages.push('pages/module_utterance/package_details', { id }),
  },
  {
    title: '测评',
    ask: api.POSTEXAMCOLLECTLIST,
    open: ({ question_id }: Favourite) => pages.push('pages/module_home/exam/details', { id: question_id }),
  },
]

/** An article and a case may have the same id. */
export const keyOf = ({ id, article_type = 0 }: Favourite) => `${article_type} ${id}`

/** What the person has kept, a list for each kind. */
export const useFavourites = () =>
  kinds.map(({ title, ask, open }) => ({
    title,
    open,
    list: usePagedList({
      key: keyOf,
      async load(page) {
        const reply = await ask({ page, limit: PAGE_LENGTH }, { list: [Favourite] })
        if (!reply?.data) return
        const list = reply.data.list ?? []
        return { list, hasMore: sentLength(list) >= PAGE_LENGTH }
      },
    }),
  }))
