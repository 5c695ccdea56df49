import { expect, test } from 'vitest'
import { ann, ben, openStill, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { isStrong, useSetPassword } from './useSetPassword'

const UPDATE = 'user/User/update'
const LOGOUT = 'user/User/logout'

async function open(answers = {}) {
  const useAsAnn = () => {
    $user.setUserInfoStorage(ann, 'own')
    return useSetPassword()
  }
  const made = await openStill('pages/module_my/set_pwd', useAsAnn, {
    'user/User/getSetupContent': { data: { phone: '13800000015' } },
    ...answers,
  })
  await settled()
  Object.assign(made.page.form.fields, { code: '123456', password: ' moon-7 ', again: 'moon-7' })
  return made
}

test('a password needs a digit, a letter, something else and the right length', () => {
  const strong = ['a1!aaa', 'a1!aaaaaaaaaaaaa', 'moon 77', '月亮moon7']
  const weak = ['a1!aa', 'a1!aaaaaaaaaaaaaa', 'moon777', '1234567月', 'moonmoon!']
  expect([strong, weak].map((list) => list.filter(isStrong))).toEqual([strong, []])
})

test('after a change the person is signed out and finds the tab where they log in anew', async () => {
  const { page, asked } = await open({ [UPDATE]: { msg: '设置成功' } })
  expect(page.phone.value).toBe('13800000015')
  page.form.submit()
  await settled()
  expect(asked(UPDATE)).toEqual([{ sms_code: '123456', set_password: 'moon-7' }])
  expect([told(), $user.token, storage.get('token')]).toEqual(['设置成功', '', ''])
  await settled(1000)
  expect(paths()).toEqual(['pages/my/my'])
})

test('whoever has gone on meanwhile is led to the log-in, and finds there again what they were writing', async () => {
  const late = async () => {
    await pages.replace('pages/module_my/about')
    return {}
  }
  const { page } = await open({ [UPDATE]: late })
  storage.set('chatInput903', '其实我一直没睡')
  page.form.submit()
  await settled()
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/about', 'pages/login/login'])
  $user.setUserInfoStorage(ann, 'next')
  expect(storage.get('chatInput903')).toBe('其实我一直没睡')
})

test.each([{ code: 409 }, { code: 0, msg: '系统繁忙' }, new Response('', { status: 500 })])(
  'nobody hears what becomes of the log-out behind it: %j',
  async (reply) => {
    const { page } = await open({ [UPDATE]: { msg: '设置成功' }, [LOGOUT]: reply })
    storage.set('chatInput903', '其实我一直没睡')
    page.form.submit()
    await settled()
    expect([told(), dialog.value]).toEqual(['设置成功', undefined])
    $user.setUserInfoStorage(ann, 'next')
    expect(storage.get('chatInput903')).toBe('其实我一直没睡')
  },
)

test('a late answer ends no session that has begun since', async () => {
  const late = () => {
    signIn(ben, 'next')
    return {}
  }
  const { page, asked } = await open({ [UPDATE]: late })
  page.form.submit()
  await settled()
  expect([$user.token, asked(LOGOUT)]).toEqual(['next', []])
})

test('a refusal changes nothing', async () => {
  const { page, asked } = await open({ [UPDATE]: { code: 3, msg: '请稍后再试' } })
  await page.form.submit()
  expect([told(), $user.token, page.form.fields.code]).toEqual(['请稍后再试', 'own', '123456'])
  expect(asked(LOGOUT)).toEqual([])
})

test.each([
  [{ code: '' }, 'code', '请输入短信验证码'],
  [{ password: ' ' }, 'password', '请输入密码'],
  [{ again: '' }, 'again', '请再次输入密码'],
  [{ again: 'moon-8' }, 'again', '请输入相同密码'],
  [{ password: 'moon77', again: 'moon77' }, 'password', '密码必须由数字、字母、特殊字符组合,请输入6-16位'],
])('%j is not sent', async (typed, field, complaint) => {
  const { page, asked } = await open()
  Object.assign(page.form.fields, typed)
  await page.form.submit()
  expect([told(), page.form.wrong, asked(UPDATE).length]).toEqual([complaint, field, 0])
})
