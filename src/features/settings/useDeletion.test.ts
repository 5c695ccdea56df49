import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { useDeletion } from './useDeletion'

const CANCEL = 'user/AddDelete/cancel'
const own = { id: 6, name: '其他原因', type: 2 }
const ready = { id: 1, name: '不需要了', type: 1 }

async function open(reply: object | (() => object)) {
  signIn()
  const { asked } = fakeService({ [CANCEL]: reply })
  const page = await openPageWith('pages/module_my/closeReason', useDeletion)
  const goHome = vi.spyOn(pages, 'switchTab').mockResolvedValue(true)
  vi.useFakeTimers()
  return { ...page, goHome, asked }
}

test('a reason is needed; own words are kept while another one is chosen', async () => {
  const { next, isAsking, chosen, text, submit, asked } = await open({})
  next()
  expect([isAsking.value, told()]).toEqual([false, '请选择您的注销原因！'])
  chosen.value = own
  next()
  expect(isAsking.value).toBe(true)
  text.value = '想休息'
  chosen.value = ready
  submit()
  submit()
  await vi.advanceTimersByTimeAsync(2000)
  chosen.value = own
  submit()
  expect(asked(CANCEL)).toEqual([
    { id: 1, cancel_reason: '不需要了' },
    { id: 6, cancel_reason: '想休息' },
  ])
})

test('when no answer comes, the service is asked whether the application stands', async () => {
  let isFiled = false
  const { chosen, submit, asked } = await open(() => {
    if (isFiled) return { code: 1, msg: '您已申请' }
    isFiled = true
    return new Response('', { status: 502 })
  })
  chosen.value = ready
  submit()
  await vi.advanceTimersByTimeAsync(100)
  expect([asked(CANCEL).length, told()]).toEqual([2, '您已申请'])
})

test.each([
  [{ code: 1, msg: '申请已提交' }, 1],
  [{ code: 1, msg: '您已申请' }, 0],
  [{ code: 2, msg: '还有订单没有完成' }, 0],
])('the answer %j is shown; home after two seconds: %i', async (reply, times) => {
  const { chosen, submit, goHome } = await open(reply)
  chosen.value = ready
  submit()
  await vi.advanceTimersByTimeAsync(1000)
  expect(told()).toBe(reply.msg)
  expect(goHome).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(goHome).toHaveBeenCalledTimes(times)
  expect($user.token).toBe('token')
})
