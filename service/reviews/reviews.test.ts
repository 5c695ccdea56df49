// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'
import { handIn, reviewOf } from '.'

test('a decision is kept with its reason and reaches the subject that it belongs to, once', () => {
  const service = ask('', {
    posts: { reviews: { letter: ({ send }, { msg }) => send(15, { type: 'post_reviewed', msg }) } },
  })
  handIn(service.world, 'letter', 7)
  const decide = (id: number | string) =>
    service.control('review', { kind: 'letter', id, result: 2, msg: '含联系方式' })
  // 8 was never handed in. '7' settles the review of 7, since ids are compared as strings; after
  // that nothing waits under this id, so the last call throws and the handler has sent only one
  // frame.
  expect(() => decide(8)).toThrow('8')
  decide('7')
  expect(() => decide(7)).toThrow('7')
  expect(reviewOf(service.world, 'letter', 7)).toMatchObject({ result: 2, msg: '含联系方式' })
  expect(service.frames).toEqual([[15, { type: 'post_reviewed', msg: '含联系方式' }]])
})
