import { open, post } from './endpoint'
import type { PageFields, Since } from './fields'

export interface Post {
  conten: string
  /** 1 for one without a name. */
  type: number
  help_cate_id: number
  photo: { src: string }[]
}

export const helps = {
  POSTHELPSBLOCK: post<{ helps_id: number }>('helps/Block/create'),
  POSTMINDADD: post<Post>('helps/Help/create'),
  POSTDELONE: post<{ id?: number; biao: string }>('helps/Help/delete'),
  POSTDYNAMICLIST: open<PageFields & { id: number }>('helps/Help/dynamicList'),
  POSTGETMIND: post<{ help_id: string }>('helps/Help/editDetail'),
  POSTMYHELPLIST: post<{ page: number; tabactive: number }>('helps/Help/getMyHelpList'),
  GETMINDLIST: post<{
    reg_time: string | number
    id?: number
    page?: number | string
    type: string
    uid?: number
    conten?: string
    show?: string
    isrecommend?: number
  }>('helps/Help/index'),
  POSTMINDCOMMENTLIST: post<Since & { id: number; type: string; uid?: number }>('helps/Help/index'),
  POSTDYNAMICLISTS: open<{ page: number; id: string }>('helps/Help/moreDynamicList'),
  POSTMYHELP: post('helps/Help/myHelpPage'),
  POSTUPDATEMIND: post<Post & { help_id: string }>('helps/Help/update'),
  GETMINDCATELIST: open('helps/HelpCate/index'),
  POSTMINDADOPT: post<{ fid?: number; help_id: number; id: number; uid?: number }>('helps/HelpComments/adopt'),
  POSTANSWERLIST: open<{ id: number }>('helps/HelpComments/answerList'),
  POSTCOMMENTSADD: post<{ help_id: number; uid?: number; conten: string; type: number; time?: number }>(
    'helps/HelpComments/create',
  ),
  POSTANSWERLISTS: open<{ page: number; id: string }>('helps/HelpComments/moreAnswerList'),
  POSTMINDLIKE: post<{ help_id: number; type: number; fid?: number; uid?: number; comments_id?: number }>(
    'helps/HelpCommentsLike/create',
  ),
  POSTMINDREPLY: post<{ help_id: number; uid?: number; conten: string; type: number; time?: number }>(
    'helps/HelpCommentsReply/create',
  ),
  POSTMINDSEARCHADD: post<{ uid?: number; conten: string }>('helps/HelpSearch/create'),
  POSTMINDSEARCHDEL: post<{ uid?: number }>('helps/HelpSearch/delete'),
  POSTMINDSEARCHLISHI: post('helps/HelpSearch/index'),
  POSTHELPSREPORT: post<{ helps_id: number }>('helps/Report/create'),
  POSTMESSAGEADD: post<{ content: string; uid: string }>('helps/UserMessage/create'),
  POSTMESSAGEDETELE: post<{ id: number }>('helps/UserMessage/delete'),
  POSTPERSONALMESSAGE: post<{ uid: string | number }>('helps/UserMessage/getUserMessage'),
}
