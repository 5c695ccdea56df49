// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

const APPLY = 'teacher/Teacher/create'
const STATUS = 'teacher/TeacherExcellentApply/isApply'

test('paying the fee is the application: one order, one review, and its outcome', () => {
  const service = ask()
  // Person 2002 lacks hours, so the refusal names them and no order is made.
  expect(service(2002, APPLY)).toMatchObject({ code: 0, msg: expect.stringContaining('小时') })
  const { order_id } = service(27, APPLY).data
  // Asking again before paying returns the same order.
  expect(service(27, APPLY).data.order_id).toBe(order_id)
  // An unpaid order is not yet an application, so the status is still -1; settling it opens the
  // review and gives 0.
  expect(service(27, STATUS).data.status).toBe(-1)
  service.control('settle', { order_sn: order_id, result: 'paid' })
  expect(service(27, STATUS).data.status).toBe(0)
  expect(service(27, APPLY)).toMatchObject({ code: 0 })

  service.control('review', { kind: 'certification', id: 27, result: 2, msg: '近期有投诉' })
  expect(service.frames).toContainEqual([27, { type: 'check', msg: expect.stringContaining('近期有投诉') }])
  // The refusal with result 2 frees the way for another application, which needs a fee of its own.
  service.control('settle', { order_sn: service(27, APPLY).data.order_id, result: 'paid' })
  service.control('review', { kind: 'certification', id: 27, result: 1 })
  expect([service(27, STATUS).data.status, service.world.people[27].teacher_type]).toEqual([1, 3])
})

test('a proof is for sale again on the day after it was saved', () => {
  const service = ask()
  const state = () => service(27, 'teacher/Proof/getConfig').data.is_order
  const { order_id } = service(27, 'teacher/Proof/create').data
  const states = [state()]
  service.control('settle', { order_sn: order_id, result: 'paid' })
  states.push(state())
  service(27, 'teacher/Proof/update', { order_id, is_download: 1 })
  // is_download 1 does not count as saved, so the state stays 2.
  states.push(state())
  service(27, 'teacher/Proof/update', { order_id, is_download: 2 })
  states.push(state())
  // Moves the download back by 86,400 seconds, to yesterday, instead of waiting for the day to
  // change.
  service.world.people[27].savedProof = { order_id, at: Date.now() / 1000 - 86_400 }
  // For sale, bought, still bought, saved today, and for sale again.
  expect([...states, state()]).toEqual([1, 2, 2, 3, 1])
})
