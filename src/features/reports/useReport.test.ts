import { expect, test } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { pages, systemBack } from '@/platform/pages/stack'
import { useReport } from './useReport'

const DETAILS = 'pages/module_my/reportingCenter/myReportDetails'

test('a withdrawal whose answer was lost is one', async () => {
  signIn()
  const report = { order_id: 'R1', review_status: 1, status: 0 }
  fakeService({
    'user/Report/getDetails': () => ({ data: { data: report } }),
    'user/Report/withdraw': () => {
      report.status = 1
      return new Response('', { status: 502 })
    },
  })
  const { withdraw } = await openPageWith(DETAILS, useReport, { query: { order_id: 'R1' } })
  await settled()
  await withdraw()
  expect(paths()).toEqual(['pages/home/home'])
})

test('a back ends the question alone; a withdrawal that is answered late closes nobody else’s page', async () => {
  signIn()
  let answerLate = (_: object) => {}
  fakeService({
    'user/Report/getDetails': { data: { data: { order_id: 'R1', review_status: 1, status: 0 } } },
    'user/Report/withdraw': () =>
      new Promise<object>((resolve) => {
        answerLate = resolve
      }),
  })
  const { isAsked, withdraw } = await openPageWith(DETAILS, useReport, { query: { order_id: 'R1' } })
  isAsked.value = true
  systemBack()
  await settled()
  expect([isAsked.value, pages.top?.path]).toEqual([false, DETAILS])

  withdraw()
  await settled()
  await pages.push('pages/module_my/about')
  const before = paths()
  answerLate({})
  await settled()
  expect(paths()).toEqual(before)
})
