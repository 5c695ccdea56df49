import { open, post, read } from './endpoint'

export const articles = {
  POSTHOMEADNEWS: open('index/Adv/index'),
  POSTNEWSCOLLECTION: post('index/Article/collection'),
  POSTNEWSDETAIL: post('index/Article/detail'),
  POSTINDEXYUEDU: post('index/Article/getRead'),
  GETINDEXARTICLE: read('index/Article/index'),
  POSTHOMEARTICLE: open('index/Article/index'),
  POSTINDEXARTICLEALL: open('index/Article/index'),
  POSTMORETEACHER: post<{ reg_time: string | number }>('index/Article/moreRecommendTeacherV3'),
  POSTRECOMMENDTEACHER: post<{ reg_time: string | number }>('index/Article/recommendTeacher'),
  POSTRELATEDARTICLE: post('index/Article/relatedArticle'),
  GETTHEMEARTICLE: open('index/ArticleCategory/getPageList'),
  POSTAUDIOPLAY: open<{ id: string }>('index/AudioLink/getAudioDetail'),
  POSTAUDIOONE: open('index/AudioLink/getAudiOne'),
  listHypnosis: open('index/AudioLink/getAudiTwo'),
  listRadio: open('index/AudioLink/getAudiThree'),
  readHomeTexts: open('index/Index/getInfo'),
  POSTAUDIOLIST: open<{ cid: string | number; page: number; show: number }>('index/AudioLink/getPageList'),
  POSTAUDIOREADING: open<{ id: string }>('index/AudioLink/updateReading'),
  POSTPROBLEM: post('index/ProblemList/getList'),
}
