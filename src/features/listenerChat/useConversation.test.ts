import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { useConversation } from './useConversation'

const RECORD = 'im/Mark/getMarkData'
const ORDERS = 'order/Order/getMarkOrder'

test('an older answer neither shows a blocked partner as free nor a paid call as unpaid', async () => {
  signIn()
  const { answers } = fakeService()
  const chat = await openPageWith('pages/module_utterance/chat', useConversation)
  chat.enter('903', [15, 27])
  /** Begins to read; what is returned gives the answer. */
  function ask(path: string, read: () => Promise<unknown>, data: object) {
    let arrive = () => {}
    answers[path] = () => new Promise<object>((resolve) => (arrive = () => resolve({ data })))
    const reading = read()
    return () => {
      arrive()
      return reading
    }
  }

  const tellFree = ask(RECORD, chat.readRecord, { black_status: 0, status_v2: 1 })
  await settled()
  answers[RECORD] = { data: { black_status: 1, status_v2: 1 } }
  await chat.relation.toggleBlock()
  await tellFree()
  await settled()
  expect([chat.room.chatMarkData.black_status, chat.room.partnerStatus]).toEqual([true, '可接单'])

  const tellUnpaid = ask(ORDERS, chat.readOrders, { call: { call_status: 0 } })
  const tellPaid = ask(ORDERS, chat.readOrders, { call: { call_status: 1, order_id: 'P1' } })
  await tellPaid()
  await tellUnpaid()
  expect(chat.room.userCall?.order_id).toBe('P1')

  // A refusal costs nothing that is still on its way.
  const tellEnd = ask(ORDERS, chat.readOrders, { text_order: { msg: '600' } })
  answers[ORDERS] = { code: 406, msg: '系统繁忙' }
  await chat.readOrders()
  await tellEnd()
  expect(chat.room.textOrder.endsAt).toBe('600')
})
