// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// User 27 writes and user 15 reads as a visitor. Both go through the public paths, so the test
// covers storing, deciding and reading together.
test('words that were refused wait for their author to correct them, and nobody else reads them', () => {
  const service = ask()
  const own = () => service(27, 'user/UserInformation/getUserInfoV3').data.introduction
  const seen = () => service(15, 'user/User/getTeacherPersonalV3', { uid: 27 }).data.introduction
  const write = (introduction: string) => service(27, 'user/UserInformation/addInformation', { introduction })
  const decide = (result: number) =>
    service.control('review', { kind: 'information', id: 27, result, msg: '含联系方式' })

  const first = seen()
  write('加我微信"velqa"')
  decide(2)
  // The owner gets the refused words back with their quotes escaped, while the visitor still sees
  // the first text.
  expect([own(), seen()]).toEqual(['加我微信&quot;velqa&quot;', first])
  write('慢慢说')
  decide(1)
  expect([own(), seen()]).toEqual(['慢慢说', '慢慢说'])
})
