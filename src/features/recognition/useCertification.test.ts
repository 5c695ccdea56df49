import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { events } from '@/platform/events'
import { excellent } from './certifications'
import { useCertification } from './useCertification'

const CONDITIONS = 'teacher/TeacherExcellentApply/getConfig'
const STATUS = 'teacher/TeacherExcellentApply/isApply'
const CREATE = 'teacher/Teacher/create'
const PAY = 'payment/Balance/pay'

async function openPage(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn(lea)
  const service = fakeService({
    [CONDITIONS]: { data: { condition: [{ text: '满2000小时' }], product: { price: 199 } } },
    [STATUS]: { data: { status: -1 } },
    [CREATE]: { data: { order_id: 'P1', pay_status: 1 } },
    ...answers,
  })
  const page = await openPageWith('pages/module_my/becomeExcellent', () => useCertification(excellent))
  await settled()
  return { ...service, page }
}

test('who has paid is not offered to apply again before the service has told how it stands', async () => {
  // The first application: until then there is nothing to tell.
  const { answers, asked, page } = await openPage({ [STATUS]: { code: 406, msg: '暂无申请' } })
  page.apply()
  expect(page.fee.isShown).toBe(true)
  page.fee.method = 'balance'
  answers[PAY] = () => {
    answers[STATUS] = () => new Response(null, { status: 502 })
    return {}
  }
  await page.fee.pay({})
  expect([page.fee.isShown, page.fee.isOutdated]).toEqual([false, true])
  // It may not have heard of the payment yet, or refuse to say.
  for (const answer of [{ data: { status: -1 } }, { code: 406 }]) {
    answers[STATUS] = answer
    await page.fee.load()
    expect(page.fee.isOutdated).toBe(true)
  }

  answers[STATUS] = { data: { status: 0 } }
  await page.fee.load()
  expect([page.fee.isOutdated, page.isInReview, asked(PAY).length]).toEqual([false, true, 1])
})

test('coins whose answer is lost are asked about before anybody is offered to apply again', async () => {
  const { answers, asked, page } = await openPage({ [PAY]: () => new Response(null, { status: 502 }) })
  page.apply()
  page.fee.method = 'balance'
  answers[STATUS] = { data: { status: 0 } }
  await page.fee.pay({})
  expect([told(), page.isInReview, page.fee.isShown, asked(PAY).length]).toEqual(['申请成功', true, false, 1])
})

test('where no fee is named only what is free goes on; too few coins lead to where one buys them', async () => {
  const { answers, asked, page } = await openPage({
    [CONDITIONS]: { data: {} },
    [CREATE]: { data: { order_id: 'P1', pay_status: 0 } },
  })
  page.fee.method = 'balance'
  await page.fee.pay({})
  expect([told(), asked(PAY)]).toEqual(['申请成功', []])

  answers[CREATE] = { data: { order_id: 'P2', pay_status: 1 } }
  page.apply()
  await page.fee.pay({})
  expect([told(), asked(PAY)]).toEqual(['价格有更新，请确认后再支付', []])

  Object.assign(answers, { [CONDITIONS]: { data: { product: { price: 99 } } }, [PAY]: { code: 402 } })
  await page.fee.load()
  await page.fee.pay({})
  expect([paths().at(-1), page.fee.isShown]).toEqual(['pages/module_my/skype', true])
})

test('a fee that has become less is not paid by the order from before', async () => {
  const { answers, asked, page } = await openPage({ [PAY]: { code: 402 } })
  page.fee.method = 'balance'
  await page.fee.pay({})
  await page.fee.pay({})
  expect(asked(CREATE)).toHaveLength(1)
  answers[CONDITIONS] = { data: { product: { price: 99 } } }
  await page.fee.load()
  await page.fee.pay({})
  expect(asked(CREATE)).toHaveLength(2)

  // One that rises while it stands there has to be seen first.
  answers[CONDITIONS] = { data: { product: { price: 299 } } }
  await page.fee.load()
  answers[CONDITIONS] = { data: { product: { price: 399 } } }
  await page.fee.pay({})
  expect([asked(CREATE).length, page.price, told()]).toEqual([2, 399, '价格有更新，请确认后再支付'])
})

test('a refusal that comes while the page is open shows at once', async () => {
  const { answers, page } = await openPage({ [STATUS]: { data: { status: 0 } } })
  expect(page.isInReview).toBe(true)
  answers[STATUS] = { data: { status: 2 } }
  events.emit('become_check', { type: 'check', msg: '时长不足' })
  await settled()
  expect(page.isInReview).toBe(false)
})

test('who may not apply yet is told why', async () => {
  const { page } = await openPage({ [CONDITIONS]: { data: { result: { status: false, toast: '还差110小时' } } } })
  page.apply()
  expect([told(), page.fee.isShown]).toEqual(['还差110小时', false])
})
