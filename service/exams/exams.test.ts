// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

/**
 * Needs an order_sn, and service/exams/exams.test.ts expects code 0 from it for as long as that
 * order is unpaid.
 */
const ITEMS = 'exam/QuestionItem/getList'
const SAVE = 'exam/Order/saveOption'
type Items = { id: number; option: { id: number }[] }[]

test('a paid test is one order until it is handed in, and says what follows from the answers', () => {
  const service = ask()
  const create = () => service(15, 'exam/Order/create', { question_id: 3 })
  const { order_sn, pay_status } = create().data
  // Asking again before payment has to give back the same order_sn, so a second tap doesn't open a
  // second order. Here pay_status is 1 while payment is due and 0 afterwards.
  expect([create().data.order_sn, pay_status]).toEqual([order_sn, 1])
  expect(service(15, ITEMS, { order_sn }).code).toBe(0)
  service(15, 'payment/Balance/pay', { order_sn })
  expect(create().data).toEqual({ order_sn, pay_status: 0 })

  const items: Items = service(15, ITEMS, { order_sn }).data.list
  // The option is an index for at(), so 0 picks the lightest option of each question and -1 the
  // heaviest, however many options a question has.
  const choose = (option: number) =>
    items.map(({ id, option: options }) => ({
      question_item_id: id,
      question_item_option_id: options.at(option)?.id,
    }))
  const save = (type: number, option: object) => service(15, SAVE, { order_sn, type, option }).code
  // Type 1 keeps a half-done test: two answers from the start and one for the last question.
  expect(save(1, [...choose(1).slice(0, 2), choose(0).at(-1)])).toBe(1)
  expect(service(15, ITEMS, { order_sn }).data.option_array).toEqual([1, 1, 0])
  // Type 0 hands the test in, which must fail while answers are missing.
  expect(save(0, choose(1).slice(0, 2))).toBe(0)

  // With the heaviest option everywhere the share is 1, and judge caps the index at the last
  // result. Handing in a second time is answered with 1 as well.
  expect([save(0, choose(-1)), save(0, choose(0))]).toEqual([1, 1])
  const { result, pay_status: paid } = service(15, 'exam/Order/read', { order_sn }).data
  expect([paid, result.content]).toEqual(['2', expect.stringContaining('你很久没有好好睡了')])
  expect(create().code).toBe(0)
  expect(service(1001, 'exam/Order/read', { order_sn }).code).toBe(0)
})
