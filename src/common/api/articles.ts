import { open, post, read } from './endpoint'
import type { ArticleId, PageFields, Since } from './fields'

export const articles = {
  POSTHOMEADNEWS: open('index/Adv/index'),
  POSTNEWSCOLLECTION: post<ArticleId & { type: 1 | 2; status: 1 | 2 }>('index/Article/collection'),
  POSTNEWSDETAIL: post<ArticleId>('index/Article/detail'),
  POSTINDEXYUEDU: post<ArticleId>('index/Article/getRead'),
  GETINDEXARTICLE: read('index/Article/index'),
  POSTHOMEARTICLE: open<{ cid: number; limit: number }>('index/Article/index'),
  POSTINDEXARTICLEALL: open('index/Article/index'),
  POSTMORETEACHER: post<Since>('index/Article/moreRecommendTeacherV3'),
  POSTRECOMMENDTEACHER: post<Since>('index/Article/recommendTeacher'),
  POSTRELATEDARTICLE: post<ArticleId & { cid?: number }>('index/Article/relatedArticle'),
  GETTHEMEARTICLE: open<PageFields & { title: string }>('index/ArticleCategory/getPageList'),
  POSTAUDIOPLAY: open<{ id: string }>('index/AudioLink/getAudioDetail'),
  POSTAUDIOONE: open('index/AudioLink/getAudiOne'),
  listHypnosis: open('index/AudioLink/getAudiTwo'),
  listRadio: open('index/AudioLink/getAudiThree'),
  readHomeTexts: open('index/Index/getInfo'),
  POSTAUDIOLIST: open<{ cid: string | number; page: number; show: number }>('index/AudioLink/getPageList'),
  POSTAUDIOREADING: open<{ id: string }>('index/AudioLink/updateReading'),
  POSTPROBLEM: post('index/ProblemList/getList'),
}
