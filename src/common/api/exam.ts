import { post } from './endpoint'
import type { PageFields } from './fields'

export interface ExamFilter {
  /** 1 the latest, 2 the most popular, 3 only paid ones, 4 only free ones. */
  order_type?: number
  /** 0: all. */
  category_id?: number
  keyword?: string
  is_random?: number
  /** 1: what the service's editors recommend. */
  is_host?: number
}

interface ExamOrderNumber {
  order_sn: string
}

export interface ExamAnswer {
  question_item_id: number
  question_item_option_id: number
}

export const exam = {
  POSTEXAMBANNERLIST: post<{ type: number }>('exam/Banner/getList'),
  POSTEXAMMENULIST: post('exam/Category/getList'),
  /** 1 keeps it, 0 no longer does. */
  POSTEXAMCOLLECT: post<{ question_id: number; type: 0 | 1 }>('exam/Collect/create'),
  POSTEXAMCOLLECTLIST: post<PageFields>('exam/Collect/getPageList'),
  /** `type` 0 is a text, 1 a voice of so many seconds. */
  POSTEXAMEVALUATECREATE: post<{ question_id: number | string; type: 0 | 1; content: string; duration?: number }>(
    'exam/Evaluate/create',
  ),
  POSTEXAMEVALUATELIST: post<PageFields & { question_id: number | string }>('exam/Evaluate/getPageList'),
  POSTEXAMORDERCREATE: post<{ question_id: number }>('exam/Order/create'),
  /** `tab`: 1 to be answered, 2 answered, 3 to be paid. */
  POSTEXAMORDERLIST: post<PageFields & { tab: number }>('exam/Order/getPageList'),
  POSTEXAMORDERREAD: post<ExamOrderNumber>('exam/Order/read'),
  /** `type` 0 hands the answers in, 1 keeps them for later. */
  POSTEXAMORDERSAVEOPTION: post<ExamOrderNumber & { type: 0 | 1; option: ExamAnswer[] }>('exam/Order/saveOption'),
  POSTEXAMPAGERLIST: post<PageFields & ExamFilter>('exam/Question/getPageList'),
  POSTEXAMQUESTIONREAD: post<{ id: number | string }>('exam/Question/read'),
  POSTEXAMQUESTIONITEMLIST: post<ExamOrderNumber & { question_id: number | string }>('exam/QuestionItem/getList'),
}
