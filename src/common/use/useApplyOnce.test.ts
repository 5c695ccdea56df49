import { beforeEach, expect, test, vi } from 'vitest'
import type { Answer } from '@/common/api/reply'
import { ann, openPageWith, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { useApplyOnce } from './useApplyOnce'

const ok = { code: 1, msg: '', data: {} }
beforeEach(() => signIn())

/** A service that takes what is sent and answers as told, and the list of what it has taken. */
async function open(more: { isSingle?: boolean } = {}) {
  const world = { taken: 3, takes: true, answer: ok as Answer, isListHeard: true }
  const send = vi.fn(async (_: number) => {
    if (world.takes) world.taken++
    return world.answer
  })
  const count = async () => (world.isListHeard ? world.taken : undefined)
  const openPage = () =>
    openPageWith('pages/module_my/withdraw', () => useApplyOnce({ name: 'test', count, send, ...more }))
  return { world, send, openPage, ...(await openPage()) }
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

test('whoever goes back while one is on its way, and begins anew, does not send a second one', async () => {
  const { world, send, apply, openPage } = await open()
  let answer = (_: Answer) => {}
  send.mockImplementation(() => {
    world.taken++
    return new Promise((resolve) => (answer = resolve))
  })
  const first = apply(100)
  await pages.back()
  const second = (await openPage()).apply(100)
  await settled()
  answer(ok)
  expect([await first, await second, send.mock.calls.length]).toMatchObject([ok, { code: 0 }, 1])
})

test('of several that waited for one that was refused, only one is sent', async () => {
  const { send, apply } = await open()
  const refused = { code: 0, msg: '系统繁忙', data: {} }
  send.mockResolvedValueOnce(refused)
  const answers = await Promise.all([apply(100), apply(100), apply(100)])
  expect([answers, send.mock.calls.length]).toMatchObject([[refused, ok, { code: 0 }], 2])
})

test('until the list answers, another tap only asks it, also on a page that was opened anew', async () => {
  const { world, send, apply, openPage } = await open()
  world.isListHeard = false
  expect([await apply(100), send.mock.calls.length]).toEqual([null, 0])

  world.isListHeard = true
  send.mockImplementation(async () => {
    world.taken++
    world.isListHeard = false
    return null
  })
  expect(await apply(100)).toMatchObject({ code: 0 })
  const later = await openPage()
  expect(await later.apply(100)).toMatchObject({ code: 0 })
  world.isListHeard = true
  expect([await later.apply(100), send.mock.calls.length]).toEqual([ok, 1])

  // Nobody is told that 500 are on their way when it was 100.
  await later.apply(100)
  world.isListHeard = true
  expect(await later.apply(500)).toMatchObject({ code: 0, msg: expect.stringContaining('上一次') })
  expect(send).toHaveBeenCalledTimes(2)
})

test('a refusal is no silence, and whose session has ended is not told to look at the network', async () => {
  const { world, send, apply } = await open()
  Object.assign(world, { takes: false, answer: false })
  expect(await apply(100)).toBe(false)
  world.taken++
  Object.assign(world, { answer: ok })
  expect([await apply(100), send.mock.calls.length]).toEqual([ok, 2])
  world.isListHeard = false
  $user.token = ''
  expect(await apply(100)).toBe(false)
})

test('what the end of the session has kept from being sent is not taken for another one in the list', async () => {
  const { world, send, apply } = await open()
  send.mockImplementationOnce(async () => {
    $user.setUserInfoStorage(false, 'expired')
    return false
  })
  await apply(100)
  $user.setUserInfoStorage(ann, 'next')
  // From another phone.
  world.taken++
  await apply(100)
  expect(send).toHaveBeenCalledTimes(2)
})

test('where there can be only one, finding it in the list is enough', async () => {
  const { apply, send } = await open({ isSingle: true })
  expect([await apply(100), send.mock.calls.length]).toEqual([ok, 0])
})
