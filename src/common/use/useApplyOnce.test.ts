import { expect, test, vi } from 'vitest'
import type { Answer } from '@/common/api/reply'
import { openPageWith, paths, settled } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useApplyOnce } from './useApplyOnce'

/** A service that takes what is sent and answers as told, and the list of what it has taken. */
async function open() {
  const world = { taken: 3, takes: true, answer: { code: 1, msg: '', data: {} } as Answer, isListHeard: true }
  const send = vi.fn(async (_: number) => {
    if (world.takes) world.taken++
    return world.answer
  })
  const count = async () => (world.isListHeard ? world.taken : undefined)
  const { apply, leave } = await openPageWith('pages/module_my/withdraw', () => useApplyOnce({ count, send }))
  return { world, send, apply, leave }
}

test('after silence the list decides: what has grown was taken, what has not may be sent again', async () => {
  const { world, send, apply } = await open()
  world.answer = null
  expect(await apply(100)).toMatchObject({ code: 1 })
  world.takes = false
  expect(await apply(100)).toBeNull()
  expect([send.mock.calls.length, world.taken]).toEqual([2, 4])
  // It arrived late.
  world.taken++
  expect(await apply(100)).toMatchObject({ code: 1 })
  expect(send).toHaveBeenCalledTimes(2)
})

test('until the list answers, another tap only asks it; a refusal is no silence', async () => {
  const { world, send, apply } = await open()
  world.isListHeard = false
  expect([await apply(100), send.mock.calls.length]).toEqual([null, 0])

  world.isListHeard = true
  world.answer = null
  send.mockImplementationOnce(async () => {
    world.isListHeard = false
    return null
  })
  expect(await apply(100)).toMatchObject({ code: 0 })
  expect(await apply(100)).toMatchObject({ code: 0 })
  world.isListHeard = true
  expect([await apply(100), send.mock.calls.length]).toEqual([null, 1])

  Object.assign(world, { takes: false, answer: false })
  expect(await apply(100)).toBe(false)
  world.taken++
  Object.assign(world, { answer: { code: 1, msg: '好', data: {} } })
  expect([await apply(100), send.mock.calls.length]).toEqual([world.answer, 3])
})

test('a page that a call has covered leaves when it is seen again', async () => {
  const { leave } = await open()
  const leaving = leave(10)
  await pages.push('pages/module_utterance/calldudu')
  await settled(20)
  expect(paths()).toHaveLength(3)
  await pages.back()
  await leaving
  expect(paths()).toEqual(['pages/home/home'])
})
