import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'

/** Two kinds of reading: the magazine, and what listeners tell of their work. */
export type Kind = 'article' | 'case'
export const kindOf = (pageType?: string): Kind => (pageType === 'case' ? 'case' : 'article')

export const kinds = {
  article: {
    title: '心理杂志',
    themes: ['全部', '恋爱技巧', '情感挽回', '心理健康', '情绪疏导'],
    readDetail: api.POSTNEWSDETAIL,
    countRead: api.POSTINDEXYUEDU,
    readRelated: api.POSTRELATEDARTICLE,
    collect: api.POSTNEWSCOLLECTION,
    readList: api.GETTHEMEARTICLE,
  },
  case: {
    title: '案例文章',
    themes: ['全部'],
    readDetail: api.POSTCASESDETAIL,
    countRead: api.GETARTICLEREADADD,
    readRelated: api.POSTOTHERARTICLE,
    collect: api.GETARTICLECOLLEC,
    readList: api.GETOTHERPAGELIST,
  },
}

export const Article = shape({
  id: 'id',
  /** Its category. */
  cid: 'id?',
  title: 'text',
  publish_time: 'value',
  reading: 'value',
  /** The reader has collected it. */
  falg: 'flag',
  content: 'kept?',
})
export type Article = Shaped<typeof Article>

export const ArticleRow = shape({
  id: 'id?',
  picture: 'text?',
  title: 'text',
  /** A summary. */
  content: 'text?',
  author: 'text?',
  reading_total: 'value',
  time: 'value',
})
export type ArticleRow = Shaped<typeof ArticleRow>

export const RecommendedListener = shape({
  id: 'id',
  headimg: 'text?',
  nickname: 'text',
  is_auth: 'flag',
  /** Hours sold. */
  new_time: 'value',
  price: 'value',
})
export type RecommendedListener = Shaped<typeof RecommendedListener>
