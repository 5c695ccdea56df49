import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { ArticleRow, kindOf, kinds } from './article'

const PAGE_LENGTH = 10

/** The articles of one kind, a list for each theme. */
export function useArticleList() {
  const pageType = kindOf(usePage<'pages/module_home/news'>().query.pageType)
  const { title, themes, readList } = kinds[pageType]

  const lists = themes.map((theme) =>
    usePagedList({
      key: (row: ArticleRow) => row.id ?? row.title,
      async load(page) {
        const reply = await readList({ title: theme, page, limit: PAGE_LENGTH }, { list: [ArticleRow] })
        const list = reply?.data?.list
        return list && { list, hasMore: sentLength(list) >= PAGE_LENGTH }
      },
    }),
  )

  return {
    title,
    pageType,
    themes,
    lists,
    open(row: ArticleRow) {
      if (row.id) pages.push('pages/module_home/content', { id: row.id, pageType })
    },
  }
}
