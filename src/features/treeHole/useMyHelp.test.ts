import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useMyHelp } from './useMyHelp'

const COUNTS = 'helps/Help/myHelpPage'
const LIST = 'helps/Help/getMyHelpList'
const DELETE = 'helps/Help/delete'

test('a deletion of which nothing was heard shows as the service knows it; counts that do not come stay', async () => {
  signIn()
  const posts = [1, 2].map((help_id) => ({ help_id, conten: `${help_id}` }))
  const { answers, asked } = fakeService({ [COUNTS]: { data: { num: 2, num2: 3 } }, [LIST]: { data: posts } })
  const own = await openPageWith('pages/module_my/myhelp', () => {
    const own = useMyHelp()
    // As its view does.
    own.list.refresh()
    return own
  })
  await settled()
  expect(asked(LIST).length).toBe(1)

  answers[DELETE] = () => Promise.reject(new Error('offline'))
  const [first, second] = own.list.items
  await Promise.all([own.remove(first), own.remove(first)])
  expect([asked(DELETE).length, own.list.items.length]).toEqual([1, 2])
  answers[LIST] = { data: [posts[0]] }
  await own.remove(second)
  expect(own.list.items.map(({ help_id }) => help_id)).toEqual([1])

  answers[COUNTS] = () => Promise.reject(new Error('offline'))
  await pages.push('pages/module_mind/search')
  await pages.back()
  await settled()
  expect(own.counts).toEqual([1, 3, 0])
})
