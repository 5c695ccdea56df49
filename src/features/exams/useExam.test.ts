import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useExam } from './useExam'
import { useExamPayment } from './useExamPayment'

const CREATE = 'exam/Order/create'
const SUBSCRIBE = 'user/User/getSubscribe'
const begin = '/pages/module_home/exam/begin?order_sn=E1&id=7'
const sheet = '/pages/module_home/exam/skype?order_sn=E1&id=7'
const details = '/pages/module_home/exam/details?id=7'

async function openExam(type: number, pay_status: number, subscribe: number | string = 1) {
  signIn()
  const service = fakeService({
    'exam/Question/read': { data: { id: 7, name: '睡眠', type, price: 9.9, collect_count: 5, is_collect: 0 } },
    [CREATE]: { data: { order_sn: 'E1', pay_status } },
    [SUBSCRIBE]: subscribe === 'refused' ? { code: 0, msg: '' } : { data: { subscribe } },
  })
  const exam = await openPageWith('pages/module_home/exam/details', useExam, { query: { id: '7' } })
  await settled()
  return { ...service, exam }
}

test.each([
  ['free', 0, 1, begin],
  ['paid', 2, 1, sheet],
  ['paid, with nothing left to pay', 2, 0, begin],
  ['free for followers', 1, 1, begin],
])('a test that is %s: two taps make one order, which leads on', async (_, type, pay_status, url) => {
  const { asked, exam } = await openExam(type, pay_status)
  await Promise.all([exam.start(), exam.start()])
  expect([pages.top?.url, asked(CREATE).length]).toEqual([url, 1])
  expect(storage.get('pay_param')?.order_sn).toBe(url === sheet ? 'E1' : undefined)
})

test('who has had the page open for days is told the price of today before they pay', async () => {
  const { answers, exam } = await openExam(2, 1)
  answers['exam/Question/read'] = { data: { id: 7, name: '睡眠', type: 2, price: 12.9 } }
  await exam.start()
  expect(storage.get('pay_param')?.price).toBe(12.9)
})

test.each([
  [0, '您还没关注Velqa公众号', true],
  [3, '请使用微信授权登录', false],
  ['refused', '您还没关注Velqa公众号', true],
])('who does not follow the account (%s) makes no order', async (subscribe, words, isAsked) => {
  const { asked, exam } = await openExam(1, 0, subscribe)
  await exam.start()
  expect([pages.top?.url, told(), exam.isAskedToFollow, asked(CREATE).length]).toEqual([details, words, isAsked, 0])
})

test('a star that the service refuses stays as it was', async () => {
  const { answers, exam } = await openExam(0, 0)
  await exam.collect()
  expect([exam.exam?.is_collect, exam.exam?.collect_count]).toEqual([true, 6])
  answers['exam/Collect/create'] = { code: 2, msg: '请稍后' }
  await exam.collect()
  expect([exam.exam?.is_collect, exam.exam?.collect_count, told()]).toEqual([true, 6, '请稍后'])
})

test('the sheet shows the test that the order is for, whatever a link says', async () => {
  signIn()
  fakeService({
    'exam/Order/read': { data: { question: { id: 7 } } },
    'exam/Question/read': ({ fields }) => ({
      data: fields.id === 7 ? { name: '睡眠', price: 99 } : { name: '免费', price: 1 },
    }),
  })
  const query = { order_sn: 'E1', id: '8' }
  const payment = await openPageWith('pages/module_home/exam/skype', useExamPayment, { query })
  await settled()
  expect(payment.exam).toMatchObject({ name: '睡眠', price: 99 })
})

test('an order with nothing left to pay leads to the questions', async () => {
  signIn()
  fakeService({ 'payment/Balance/pay': { code: 403 }, 'exam/Order/read': { data: { pay_status: 0 } } })
  const payment = await openPageWith('pages/module_home/exam/skype', useExamPayment, {
    query: { order_sn: 'E1', id: '7' },
  })
  payment.method = 'balance'
  await payment.submit()
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/module_home/exam/begin'), 2000)
})
