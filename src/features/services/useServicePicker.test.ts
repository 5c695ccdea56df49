import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { useServicePicker } from './useServicePicker'

const CATALOGUE = 'teacher/Goods/getServiceListV5'
const CONFIRM = 'order/Order/getOrderConfirm'
const MAY_BUY = 'order/Order/isOrder'
const silence = () => new Response(null, { status: 502 })

const text = { id: 1, type: 1, name: '文字', price: 30, is_select: 1 }
const call = { id: 2, type: 2, name: '通话', price: 60 }
const units = { id: 5, type: 4, name: '套餐', price: 19.9, is_define: 1, pc_num: 3 }
const room = {
  mark_id: '903',
  userinfo: { id: 15, nickname: '', headimg: '', identity_id: 0 },
  to_userinfo: { id: 27, nickname: '', headimg: '', identity_id: 1 },
}

async function openPicker(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  const service = fakeService({
    [CATALOGUE]: ({ fields }) => {
      const calls = [{ ...call, is_select: fields.service_id === 2 ? 1 : 0 }]
      return {
        data: [
          { name: '文字', is_select: 1, single: [text] },
          { name: '通话', is_select: fields.service_id === 2 ? 1 : 0, single: calls, multiple: [units] },
        ],
      }
    },
    [CONFIRM]: ({ fields }) => ({ data: { pay_price: { 1: 30, 2: 60, 5: 59.7 }[fields.service_id as 1] } }),
    'coupon/CouponUser/getPageListUseV2': { data: { list: [{ id: 7, price: 5, countdown: 60_000 }] } },
    ...answers,
  })
  const pushOrder = vi.fn()
  const picker = await openPageWith('pages/module_utterance/chat', () => useServicePicker(room, { pushOrder }))
  return { picker, pushOrder, ...service }
}

test('an order card leads to the payment of its service; the next opening knows nothing of it', async () => {
  const { picker, asked } = await openPicker()
  await picker.open({ service_id: 2, chat_id: 41 })
  expect([picker.chosen?.id, picker.offer?.pay_price, picker.coupon?.id]).toEqual([2, 60, 7])
  await picker.confirm()
  expect(pages.top).toMatchObject({
    path: 'pages/module_utterance/payService',
    query: { tid: '15', fid: '27', mark_id: '903', money: '60', chat_id: '41', service_id: '2', coupon_id: '' },
  })
  expect(picker.isOpen).toBe(false)

  await pages.back()
  await picker.open({ servicestype: 11 })
  expect(asked(CATALOGUE)).toMatchObject([
    { mark_id: '903', is_push_order: 0, services_type: '', service_id: 2, teacher_uid: 27 },
    { services_type: 11, service_id: 11 },
  ])
})

test('what is bought by count is priced and paid with its least count, and pays no card of another service', async () => {
  const { picker, asked } = await openPicker()
  await picker.open({ service_id: 2, chat_id: 41 })
  const choosing = picker.choose(picker.category?.multiple?.[0] as never)
  picker.choose(picker.category?.single?.[0] as never)
  picker.showCategory(picker.categories[0])
  await choosing
  expect([picker.chosen?.id, asked(CONFIRM).length]).toEqual([5, 2])
  expect(asked(CONFIRM)[1]).toEqual({ service_id: 5, coupon_id: '', purchase_num: 3 })
  await picker.confirm()
  expect(pages.top?.query).toMatchObject({ purchase_num: '3', chat_id: '' })
})

test('only a price that was heard goes on; the next tap asks for it again', async () => {
  const { picker, answers, pushOrder } = await openPicker({ [CONFIRM]: silence })
  await picker.open({ isPushing: true })
  await picker.confirm()
  expect(pushOrder).not.toHaveBeenCalled()
  answers[CONFIRM] = { data: { pay_price: 30 } }
  await picker.confirm()
  expect(pushOrder).not.toHaveBeenCalled()
  await picker.confirm()
  expect(pushOrder).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 1 }), 30)
})

test.each([
  ['silence leaves the choice open', silence, true],
  ['a refusal closes it', () => ({ code: 0, msg: '可以直接拨打', data: { is_order_code: 0 } }), false],
])('before the payment page the service is asked: %s', async (_, answer, isOpen) => {
  const { picker } = await openPicker({ [MAY_BUY]: answer })
  await picker.open()
  await picker.confirm()
  expect([picker.isOpen, paths().length]).toEqual([isOpen, 2])
  expect(told() ?? dialog.value).toBeTruthy()
})

test('with nothing chosen it says so and stays free; who closes it in time is led nowhere', async () => {
  const { picker, answers } = await openPicker({
    [CATALOGUE]: { data: [{ name: '文字', single: [{ ...text, is_select: 0 }] }] },
  })
  await picker.open()
  expect([told(), picker.isBusy]).toEqual(['请选择项目', false])
  await picker.choose(picker.category?.single?.[0] as never)
  let answer = (_: object) => {}
  answers[MAY_BUY] = () => new Promise((resolve) => (answer = resolve))
  const confirming = picker.confirm()
  await settled()
  picker.close()
  answer({})
  await confirming
  expect(paths()).toHaveLength(2)
})
