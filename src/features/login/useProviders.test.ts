import { expect, test, vi } from 'vitest'
import { ann, openStill, paths, settled, told } from '@/common/testing'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'
import { login } from '@/platform/vendors/login'
import { useProviders } from './useProviders'

const open = (answers = {}) => openStill('pages/login/login', () => useProviders(() => true), answers)

test('an account with a phone is in; one without waits for it and has no session', async () => {
  vi.spyOn(login, 'wechat').mockResolvedValue('granted')
  const user = { ...ann, pay_openid: 'wallet' }
  const { page, asked, answers } = await open({ 'user/UserAuth/wechatAppV2': { data: { token: 'new', user } } })
  page.enterWith('weixin')
  await settled()
  expect(asked('user/UserAuth/wechatAppV2')).toMatchObject([{ code: 'granted', client_type: 3, invite_code: '' }])
  expect([$user.token, storage.get('pay_openid'), told()]).toEqual(['new', 'wallet', '登录成功'])
  await settled(1000)
  expect(paths()).toEqual(['pages/home/home'])

  $user.setUserInfoStorage(false)
  answers['user/UserAuth/wechatAppV2'] = { data: { token: 'new', user: { ...user, is_phone: 0 } } }
  page.enterWith('weixin')
  await settled()
  expect([$user.token, storage.get('token_temporary')]).toEqual(['', 'new'])
  expect(paths()).toEqual(['pages/module_my/set_phone'])
})

test('Apple hears nothing of the phone, and a person who cancels changes nothing', async () => {
  vi.spyOn(login, 'apple').mockResolvedValue({ authorizationCode: 'a', identityToken: 'b', openId: 'c' })
  vi.spyOn(login, 'qq').mockResolvedValue(undefined)
  const { page, asked, sent } = await open({ 'user/UserAuth/appleIdLogin': { code: 405, msg: '账号已被封禁' } })
  const before = sent.length
  await page.enterWith('qq')
  expect([sent.length, told()]).toEqual([before, undefined])

  await page.enterWithApple()
  const fields = { authorizationCode: 'a', identityToken: 'b', user: 'c' }
  const install = { invite_code: '', source_channel: 0, package_name: 'app.velqa' }
  expect(asked('user/UserAuth/appleIdLogin')).toEqual([{ ...fields, ...install }])
  expect($user.token).toBe('')
})
