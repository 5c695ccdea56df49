// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

test.each([15, 27, 1001, 16])('the counters on the tab of %i are as long as the lists behind them', (id) => {
  const service = ask()
  for (const visitor of [1002, 1003, 1002]) service(visitor, 'user/User/getPersonInfo', { id })
  service(1002, 'user/UserFollow/create', { fans_id: id, status: 1 })
  // What is not sold any more stands in no list.
  service.world.people[27].shelves = {}

  const lengthOf = (path: string) => service(id, path).data.count
  const favourites = ['user/Collection/getCollection', 'user/Goodcollection/getCollection', 'exam/Collect/getPageList']
  const { num, num2 } = service(id, 'helps/Help/myHelpPage').data
  expect(service(id, 'user/User/getV3UserInfo').data).toMatchObject({
    follow: lengthOf('user/UserFollow/getFocus'),
    fans: lengthOf('user/UserFollow/getFans'),
    visitors: lengthOf('user/UserVisitors/getVisitors'),
    customer: lengthOf('user/PotentialCustomers/getPageList'),
    collection: favourites.reduce((sum, path) => sum + lengthOf(path), 0),
    help: num,
    answer: num2,
  })
})
