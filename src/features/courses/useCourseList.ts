import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { Course } from './course'

const PAGE_LENGTH = 20

const roleOfViewer = () => ($user.getToken() && $user.isListener ? 1 : 2)

/** Courses page by page, as `fields` narrow them. */
export const useCourseList = (
  ask: typeof api.GETCOURSELIST,
  fields: () => { tab?: number; keyword?: string } = () => ({}),
) =>
  usePagedList({
    key: (course: Course) => course.id,
    filter: () => ({ ...fields(), ...(ask !== api.GETCOURSEMYLIST && { role_type: roleOfViewer() }) }),
    async load(page, filter) {
      const reply = await ask({ tab: 2, ...filter, page, limit: PAGE_LENGTH }, { list: [Course], count: 'count' })
      if (!reply?.data) return
      const { list = [], count } = reply.data
      // A page of one's own may lack a course that is not sold any more.
      return { list, hasMore: sentLength(list) >= PAGE_LENGTH || page * PAGE_LENGTH < count }
    },
  })
