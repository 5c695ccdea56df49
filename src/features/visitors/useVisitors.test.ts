import { beforeEach, expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { filters, useVisitors } from './useVisitors'

const VISITORS = 'mes/Message/getVisitors'
const visit = (fans_id: number, more = {}) => ({ fans_id, name: `${fans_id}`, status: 0, ...more })
const listed = (...list: object[]) => ({ data: { list, msg_sun: 4 } })

beforeEach(() => signIn(lea))

async function open(...list: object[]) {
  const service = fakeService({ [VISITORS]: listed(...list) })
  const visitors = await openPageWith('pages/recommended/recommended', useVisitors)
  await visitors.reload()
  return { service, visitors, shown: () => visitors.list.map(({ fans_id }) => fans_id) }
}

test('under a filter stands nobody whom it does not let through, however late an answer comes', async () => {
  const { service, visitors, shown } = await open(visit(1), visit(2))
  let answerLate = (_: object) => {}
  service.answers[VISITORS] = () =>
    new Promise<object>((resolve) => {
      answerLate = resolve
    })
  visitors.choose(filters[1])
  await settled()
  expect([shown(), visitors.state]).toEqual([[], 'loading'])
  service.answers[VISITORS] = listed(visit(3))
  await visitors.choose(filters[3])
  answerLate(listed(visit(2)))
  await settled()
  expect(shown()).toEqual([3])
  expect(service.asked(VISITORS).slice(1)).toMatchObject([
    { page: 1, limit: 100, reply_status: 1, order_status: '' },
    { reply_status: '', order_status: 2 },
  ])
})

test('a filter goes with the listener who has set it', async () => {
  const { service, visitors } = await open(visit(1))
  await visitors.choose(filters[1])
  visitors.clear()
  await visitors.reload()
  expect(service.asked(VISITORS).at(-1)).toMatchObject({ reply_status: '' })
})

test('only the first entry tells that there are more; who is answered is seen in all their visits', async () => {
  const { service, visitors } = await open(visit(1, { sunlastshow: 1 }), visit(2), visit(1))
  expect([visitors.hasOlder, visitors.olderUnseen]).toEqual([true, 4])
  visitors.open(visitors.list[2])
  expect(visitors.list.map(({ status }) => status)).toEqual([1, 0, 1])
  service.answers[VISITORS] = listed()
  await visitors.reload()
  expect([visitors.hasOlder, visitors.state]).toEqual([false, 'ready'])
})
