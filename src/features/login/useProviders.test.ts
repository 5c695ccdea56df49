import { beforeEach, expect, test, vi } from 'vitest'
import { ann, ben, openStill, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { login } from '@/platform/vendors/login'
import { useProviders } from './useProviders'

const WECHAT = 'user/UserAuth/wechatAppV2'
const open = (answers = {}) => openStill('pages/login/login', () => useProviders(() => true), answers)

beforeEach(() => {
  vi.spyOn(login, 'wechat').mockResolvedValue('granted')
})

test('an account with a phone is in', async () => {
  const user = { ...ann, pay_openid: 'wallet' }
  const { page, asked } = await open({ [WECHAT]: { data: { token: 'new', user } } })
  page.enterWith('weixin')
  await settled()
  expect(asked(WECHAT)).toMatchObject([{ code: 'granted', client_type: 3, invite_code: '' }])
  expect([$user.token, storage.get('pay_openid'), told()]).toEqual(['new', 'wallet', '登录成功'])
  await settled(1000)
  expect(paths()).toEqual(['pages/home/home'])
})

test.each([
  ['waits for it and has no session', () => {}, ['', 'new', 'pages/module_my/set_phone']],
  ['calls nobody back who has left the log-in', () => pages.back(), ['', undefined, 'pages/home/home']],
])('an account without a phone %s', async (_, goOn, outcome) => {
  const late = async () => {
    await goOn()
    return { data: { token: 'new', user: { ...ann, is_phone: 0 } } }
  }
  const { page } = await open({ [WECHAT]: late })
  page.enterWith('weixin')
  await settled()
  expect([$user.token, storage.get('token_temporary'), ...paths()]).toEqual(outcome)
})

test.each([
  ['while WeChat was in front', () => {}],
  ['just before it opened', () => signIn(ben, 'second')],
])('whoever has got in another way %s stays who they are', async (_, happen) => {
  vi.spyOn(login, 'wechat').mockImplementation(async () => {
    await Promise.resolve()
    signIn(ben, 'second')
    return 'granted'
  })
  const { page, asked } = await open({ [WECHAT]: { data: { token: 'new', user: ann } } })
  happen()
  await Promise.all([page.enterWith('weixin'), settled(1000)])
  expect([$user.token, asked(WECHAT)]).toEqual(['second', []])
})

test('Apple hears nothing of the phone, and a person who cancels changes nothing', async () => {
  vi.spyOn(login, 'apple').mockResolvedValue({ authorizationCode: 'a', identityToken: 'b', openId: 'c' })
  vi.spyOn(login, 'qq').mockResolvedValue(undefined)
  const { page, asked, sent } = await open({ 'user/UserAuth/appleIdLogin': { code: 405, msg: '账号已被封禁' } })
  const before = sent.length
  await page.enterWith('qq')
  expect([sent.length, told()]).toEqual([before, undefined])

  await page.enterWith('apple')
  const fields = { authorizationCode: 'a', identityToken: 'b', user: 'c' }
  const install = { invite_code: '', source_channel: 0, package_name: 'app.velqa' }
  expect(asked('user/UserAuth/appleIdLogin')).toEqual([{ ...fields, ...install }])
  expect($user.token).toBe('')
})
