import { expect, test } from 'vitest'
import { fakeService } from '@/common/testing'
import { $user } from '@/common/user'
import { loadViewer } from './viewer'

test('the session follows what the service says about the person; without one nothing is asked', async () => {
  const user = { id: 15, identity_id: 1, phone: '13800000015' }
  const { sent, answers } = fakeService({ 'user/User/getV3UserInfo': { data: { user } } })
  expect(await loadViewer()).toBeUndefined()
  expect(sent).toEqual([])

  Object.assign($user, { token: 'token', userinfo: { id: 15, identity_id: 0, nickname: '小夏' } })
  expect(await loadViewer()).toMatchObject(user)
  expect($user.userinfo).toEqual({ ...user, nickname: '小夏', shop: [] })

  answers['user/User/getV3UserInfo'] = { data: { user: { ...user, phone: '' } } }
  await loadViewer()
  expect($user.userinfo.phone).toBe('13800000015')

  // A listener is no visitor because their record did not come.
  for (const answer of [{ code: 406, data: null }, { code: 0 }, new Response(null, { status: 502 })]) {
    answers['user/User/getV3UserInfo'] = answer
    expect(await loadViewer()).toBeNull()
  }
})
