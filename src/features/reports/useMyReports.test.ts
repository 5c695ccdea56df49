import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { useMyReports } from './useMyReports'

test('whom somebody has reported without knowing them stays without a name among their reports', async () => {
  signIn()
  const reported = { nickname: '晚风', headimg: 'head/woman' }
  fakeService({
    'user/Report/getPageList': {
      data: {
        count: 2,
        list: [
          { order_id: '1', reported, is_anonymous: 1 },
          { order_id: '2', reported },
        ],
      },
    },
  })
  const { list } = await openPageWith('pages/module_my/reportingCenter/myReport', useMyReports)
  await list.refresh()
  await settled()
  expect(list.items.map(({ reported }) => reported?.nickname)).toEqual(['匿名用户', '晚风'])
})
