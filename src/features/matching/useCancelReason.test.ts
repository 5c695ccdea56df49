import { expect, test } from 'vitest'
import { openStill, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useCancelReason } from './useCancelReason'

const CANCEL = 'match/MatchOrder/cancel'
const ORDERING = 'match/MatchOrder/getOrderIngV3'
const REASONS = 'pages/module_home/matching/closeReason'

test('a request is cancelled for a reason; then the form is there again', async () => {
  signIn()
  const { page, answers, asked } = await openStill(REASONS, useCancelReason, {
    'match/MatchOrder/getConfigV2': { data: { cancelReasonsList: [{ id: 3, name: '价格不合适' }] } },
    [ORDERING]: { data: { order_data: { order_id: 7, page: 'match' } } },
    [CANCEL]: { code: 2, msg: '请稍后再试' },
  })
  await settled()
  page.submit()
  await settled()
  expect([asked(CANCEL), told()]).toEqual([[], '请选择取消原因！'])

  page.chosen = 3
  page.submit()
  await settled()
  expect(told()).toBe('请稍后再试')
  await settled(2000)
  expect(pages.top?.path).toBe(REASONS)

  // It was carried out, and the answer got lost.
  answers[CANCEL] = () => new Response(null, { status: 502 })
  answers[ORDERING] = {}
  page.submit()
  await settled()
  expect([asked(CANCEL)[1], told()]).toEqual([{ order_id: 7, cancel_id: 3 }, '已为您取消倾诉'])
  await settled(1000)
  expect(paths()).toHaveLength(1)
})

test('where no request runs any more, the page leads home', async () => {
  signIn()
  await openStill(REASONS, useCancelReason, { [ORDERING]: { data: { order_data: [] } } })
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
})
