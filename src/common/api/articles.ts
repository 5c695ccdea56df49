import { open, post, read } from './endpoint'

/** An entry of the lists of sounds. */
export interface Track {
  id: number
  img: string
  title: string
  author: string
  /** How often it has been played. */
  reading: number
}

interface TrackDetail {
  title: string
  author?: string
  picture?: string
  link: string
}

export const articles = {
  POSTHOMEADNEWS: open('index/Adv/index'),
  POSTNEWSCOLLECTION: post('index/Article/collection'),
  POSTNEWSDETAIL: post('index/Article/detail'),
  POSTINDEXYUEDU: post('index/Article/getRead'),
  GETINDEXARTICLE: read('index/Article/index'),
  POSTHOMEARTICLE: open('index/Article/index'),
  POSTINDEXARTICLEALL: open('index/Article/index'),
  POSTMORETEACHER: post('index/Article/moreRecommendTeacherV3'),
  POSTRECOMMENDTEACHER: post('index/Article/recommendTeacher'),
  POSTRELATEDARTICLE: post('index/Article/relatedArticle'),
  GETTHEMEARTICLE: open('index/ArticleCategory/getPageList'),
  POSTAUDIOPLAY: open<{ id: string }, TrackDetail>('index/AudioLink/getAudioDetail'),
  POSTAUDIOONE: open<object, { Classification?: { id: number; name: string }[] }>('index/AudioLink/getAudiOne'),
  POSTAUDIOLIST: open<{ cid: string | number; page: number; show: number }, { list?: Track[]; count?: number }>(
    'index/AudioLink/getPageList',
  ),
  POSTAUDIOREADING: open<{ id: string }>('index/AudioLink/updateReading'),
  POSTPROBLEM: post('index/ProblemList/getList'),
}
