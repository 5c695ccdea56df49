import { expect, test } from 'vitest'
import { api } from '@/common/api'
import { ann, openStill, paths, settled, told } from '@/common/testing'
import { $user } from '@/common/user'
import { Login } from '@/common/user/types'
import { storage } from '@/platform/storage'
import { setOut } from './journey'
import { readState, returnAddress } from './scan'
import { type Road, useProviderReturn } from './useProviderReturn'

const SCAN = 'user/UserAuth/wechatScan'
const road: Road = { ask: (fields) => api.POSTWECHATSCAN(fields, Login), blockedMs: 0 }

async function comeBack(reply: object, changeState = (state: string) => state) {
  storage.set('pay_openid', 'old')
  storage.set('pageclick_id', 'ad=1&2')
  const state = changeState(setOut())
  const query = { code: 'granted', state }
  const made = await openStill('pages/login/h5/scantransfer', () => useProviderReturn(road), { [SCAN]: reply }, query)
  await settled()
  return made
}

test('a code becomes a session, once', async () => {
  const user = { ...ann, id: 0, is_phone: '1' }
  const { page, asked } = await comeBack({ data: { token: 'new', user, openid: '' } })
  expect(asked(SCAN)).toEqual([{ code: 'granted', invite_code: '', source_channel: 0, click_id: 'ad=1&2' }])
  expect([$user.token, $user.userinfo.id, storage.get('pay_openid')]).toEqual(['new', 15, undefined])
  await settled(1000)
  expect([paths(), page.hasFailed.value, storage.get('loginJourney')]).toEqual([['pages/home/home'], false, undefined])
})

test.each([
  ['a state that did not set out here', (state: string) => `${state}x`],
  ['no state', () => ''],
])('with %s nothing is sent', async (_, changeState) => {
  const { page, asked } = await comeBack({ data: { token: 'new', user: ann } }, changeState)
  expect([page.hasFailed.value, asked(SCAN), $user.token]).toEqual([true, [], ''])
  expect(storage.get('loginJourney')).toBeDefined()
})

test('a blocked account reads why, an account without a phone is asked for one, and another one is just in', async () => {
  await comeBack({ code: 405, msg: '账号已被封禁' })
  expect([told(), storage.get('uToast'), paths()]).toEqual(['账号已被封禁', '账号已被封禁', ['pages/login/login']])
  await comeBack({ data: { token: 'new', user: { ...ann, is_phone: 0 } } })
  expect([storage.get('token_temporary'), $user.token, paths()]).toEqual(['new', '', ['pages/module_my/set_phone']])
  await comeBack({ data: { token: 'new', user: { ...ann, is_phone: 1 } } })
  expect([$user.token, storage.get('uToast')]).toEqual(['new', undefined])
})

test('WeChat gets the state as it travels, and the address that it returns to', () => {
  expect(['?state=5%40ad%26', '?a=1&state=', '', '?state=none'].map(readState)).toEqual(['5%40ad%26', '', '', ''])
  const address = (host: string) => returnAddress(new URL(`http://${host}`), 'app')
  expect(['10.0.0.7:5173', 'm.velqa.test'].map(address)).toEqual([
    'http://10.0.0.7:8088/app/pages/login/h5/scantransfer',
    'https://m.velqa.test/pages/login/h5/scantransfer',
  ])
})
