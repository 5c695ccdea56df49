import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePage } from '@/platform/pages/page'

/** The service sends no more at once, and tells no length. */
const FULL_PAGE = 10

const ToldPost = shape({
  help_id: 'id',
  conten: 'kept',
  /** Its category. */
  type: 'text',
  commentsnum: 'count',
  create_time: 'text',
})
type ToldPost = Shaped<typeof ToldPost>

const ToldAnswer = shape({
  /** The post that it answers, whose words are `conten`. */
  help_id: 'id',
  conten: 'kept',
  title: 'text',
  commentsnum: 'count',
  headimg: 'text',
  nickname: 'text',
  create_time: 'text',
  comments_id: 'id',
  /** 2 for a voice: `conten2` is its path then. */
  type2: 'number',
  conten2: 'kept',
  /** Milliseconds. */
  time: 'count',
})
export type ToldAnswer = Shaped<typeof ToldAnswer>

const toPage = <Entry>(list: Entry[]) => ({ list, hasMore: sentLength(list) >= FULL_PAGE })

/** All that a person has told in the tree hole. */
export function useToldPosts() {
  const { id } = usePage<'pages/module_my/answer' | 'pages/module_my/dynamic'>().query
  return usePagedList({
    key: ({ help_id }: ToldPost) => help_id,
    async load(page) {
      const reply = await api.POSTDYNAMICLISTS({ page, id }, [ToldPost])
      return reply?.data ? toPage(reply.data) : undefined
    },
  })
}

/** All that they have answered there. */
export function useToldAnswers() {
  const { id } = usePage<'pages/module_my/answer' | 'pages/module_my/dynamic'>().query
  return usePagedList({
    key: ({ comments_id }: ToldAnswer) => comments_id,
    async load(page) {
      const reply = await api.POSTANSWERLISTS({ page, id }, [ToldAnswer])
      return reply?.data ? toPage(reply.data) : undefined
    },
  })
}
