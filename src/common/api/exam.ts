import { post } from './endpoint'

export const exam = {
  POSTEXAMBANNERLIST: post('exam/Banner/getList'),
  POSTEXAMMENULIST: post('exam/Category/getList'),
  POSTEXAMCOLLECT: post('exam/Collect/create'),
  POSTEXAMCOLLECTLIST: post('exam/Collect/getPageList'),
  POSTEXAMEVALUATECREATE: post('exam/Evaluate/create'),
  POSTEXAMEVALUATELIST: post('exam/Evaluate/getPageList'),
  POSTEXAMORDERCREATE: post('exam/Order/create'),
  POSTEXAMORDERLIST: post('exam/Order/getPageList'),
  POSTEXAMORDERREAD: post('exam/Order/read'),
  POSTEXAMORDERSAVEOPTION: post('exam/Order/saveOption'),
  POSTEXAMPAGERLIST: post('exam/Question/getPageList'),
  POSTEXAMQUESTIONREAD: post('exam/Question/read'),
  POSTEXAMQUESTIONITEMLIST: post('exam/QuestionItem/getList'),
}
