import { beforeEach, expect, test } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import type { Notice } from './notice'
import { targetOf } from './target'
import { useNotices } from './useNotices'

const ME = 15
const notice = (more: object) => ({ id: 1, title: '', text: '', end_staus: 0, af_status: 0, ...more }) as Notice
const page = (url: string) => ({ jpush_type: 0, url })

test.each<[string, object, unknown]>([
  ['a talk leads to whoever is not me', { message_type: 11, send_user_id: 27, receive_user_id: ME }, { partner: 27 }],
  ['also when I began it', { send_user_id: ME, receive_user_id: 27 }, { partner: 27 }],
  [
    'a title comes before the payload',
    { title: '保证金退款通知', message_type: 3, user_content: page('my/my') },
    { link: 'module_my/bill_bjz' },
  ],
  ['only the exact title', { title: '保证金退款通知！', message_type: 3 }, { link: 'module_my/fans' }],
  ['the payload before the type', { message_type: 3, user_content: page('my/my') }, { link: 'my/my' }],
  ['a link to a chat', { message_type: 2, jump_param: page('/chat/15/27/903') }, { chat: '/chat/15/27/903' }],
  ['a payload without a push', { message_type: 8, user_content: { uid: ME, fid: 27 } }, { partner: 27 }],
  ['an article', { message_type: 100, user_content: { url: 'my/my' } }, { link: 'my/my', isArticle: true }],
  ['its payload as text', { message_type: 101, user_content: '{"url":"my/my"}' }, { link: 'my/my', isArticle: true }],
  ['a broken one', { message_type: 101, user_content: '{"url":' }, undefined],
  [
    'a post of the tree hole',
    { message_type: 10, user_content: { help_id: '7' } },
    { link: 'module_mind/fordetails?id=7' },
  ],
  ['a post, as text', { message_type: 10, user_content: '{"help_id":7}' }, { link: 'module_mind/fordetails?id=7' }],
  ['nothing to open', { message_type: 5 }, undefined],
])('%s', (_, fields, target) => expect(targetOf(notice(fields), ME)).toEqual(target))

const LIST = 'mes/message/getOrderPageList'
const REFUND = 'order/Refund/opinion'
const listed = (...list: object[]) => ({ data: { list, count: list.length } })
const refund = (id: number, end_staus = '') => ({
  id,
  title: '退款申请',
  message_type: 1,
  end_staus,
  user_content: { order_id: `${id}` },
})

beforeEach(() => signIn())

async function openOrders(...list: object[]) {
  const service = fakeService({ [LIST]: listed(...list) })
  const notices = await openPageWith('pages/module_home/notice', useNotices, { query: { type: 'order' } })
  await notices.list.refresh()
  return { service, notices, answers: notices.answers }
}

test('a refund is refused once, with a reason of its own', async () => {
  const { service, notices, answers } = await openOrders({ ...refund(1), user_content: '{"order_id":"1"}' }, refund(2))
  answers.askForReason(notices.list.items[0], false)
  await answers.answerRefund()
  expect([told(), service.asked(REFUND)]).toEqual(['请输入拒绝理由!', []])

  answers.reason = '已经通话40分钟'
  service.answers[REFUND] = { code: 402, msg: '稍后再试' }
  await answers.answerRefund()
  expect([told(), answers.reason, answers.refund !== undefined]).toEqual(['稍后再试', '已经通话40分钟', true])

  service.answers[REFUND] = {}
  await Promise.all([answers.answerRefund(), answers.answerRefund()])
  expect(service.asked(REFUND).slice(1)).toEqual([{ end_staus: 2, order_id: '1', end_opinion: '已经通话40分钟' }])
  expect([told(), answers.refund, notices.list.items.map(({ end_staus }) => end_staus)]).toEqual([
    '拒绝成功！',
    undefined,
    [2, 0],
  ])
  answers.askForReason(notices.list.items[1], true)
  expect(answers.reason).toBe('')
})

test('an answer that nobody has heard of is looked up before it is sent again', async () => {
  const { service, notices, answers } = await openOrders(refund(1))
  answers.askForReason(notices.list.items[0], true)
  answers.reason = '好的'
  service.answers[REFUND] = () => Promise.reject(new TypeError('Failed to fetch'))
  service.answers[LIST] = { code: 0, msg: '服务繁忙' }
  await answers.answerRefund()
  await answers.answerRefund()
  expect([service.asked(REFUND).length, answers.refund !== undefined]).toEqual([1, true])

  service.answers[LIST] = listed(refund(1, '1'))
  await answers.answerRefund()
  expect([service.asked(REFUND).length, told(), notices.list.items[0].end_staus]).toEqual([1, '同意成功！', 1])
})

test('a refund that was answered on another phone says so, and asks no more', async () => {
  const { service, notices, answers } = await openOrders(refund(1))
  answers.askForReason(notices.list.items[0], false)
  answers.reason = '已经通话40分钟'
  service.answers[REFUND] = { code: 0, msg: '该退款申请已处理' }
  service.answers[LIST] = listed(refund(1, '1'))
  await answers.answerRefund()
  expect([told(), answers.refund, notices.list.items[0].end_staus]).toEqual(['该退款申请已处理', undefined, 1])
})

test('an order is confirmed after a question, with the payload as it came', async () => {
  const user_content = { order_id: '7', more: null }
  const { service, notices, answers } = await openOrders({ id: 1, message_type: 9, user_content })
  const confirmed = answers.answerCompletion(notices.list.items[0], true)
  answers.answerCompletion(notices.list.items[0], true)
  confirm()
  await confirmed
  expect(service.asked('order/Order/applyCompleteUpdate')).toEqual([{ staus: 'T', user_content }])
  expect(notices.list.items[0].af_status).toBe(1)
})

test('a notice that was answered while the list was being read again is not open for another answer', async () => {
  const { service, notices, answers } = await openOrders(refund(1))
  let arrive = () => {}
  service.answers[LIST] = () => new Promise<object>((resolve) => (arrive = () => resolve(listed(refund(1)))))
  const reading = notices.list.update()
  await settled()
  service.answers[REFUND] = () => {
    service.answers[LIST] = listed(refund(1, '2'))
    return {}
  }
  answers.askForReason(notices.list.items[0], false)
  answers.reason = '已经通话40分钟'
  await answers.answerRefund()
  arrive()
  await reading
  expect(notices.list.items[0].end_staus).toBe(2)
})

test('packages are opened once the service has agreed', async () => {
  const { service, notices } = await openOrders({ id: 1, title: '命理套餐提醒开通通知' })
  service.answers['teacher/Package/getPackageStatus'] = { code: 0, msg: '暂未开放' }
  await notices.open(notices.list.items[0])
  expect(pages.top?.path).toBe('pages/module_home/notice')
  service.answers['teacher/Package/getPackageStatus'] = {}
  await notices.open(notices.list.items[0])
  await settled()
  expect(paths().at(-1)).toBe('pages/module_my/setPrice')
})
