import { expect, test } from 'vitest'
import { api } from '@/common/api'
import { fakeService, openPageWith, signIn } from '@/common/testing'
import { useCourseList } from './useCourseList'

test('of one’s own courses all are found, also when a page lacks one that is not sold any more', async () => {
  signIn()
  const first = Array.from({ length: 19 }, (_, at) => ({ id: at + 1 }))
  fakeService({
    'course/Course/getMyPageList': ({ fields }) => ({
      data: { count: 21, list: fields.page === 1 ? first : [{ id: 21 }] },
    }),
  })
  const list = await openPageWith('pages/module_home/course/myCourse', () => useCourseList(api.GETCOURSEMYLIST))
  await list.refresh()
  await list.more()
  expect([list.items.length, list.state]).toEqual([20, 'end'])
})
