import { expect, test } from 'vitest'
import { openStill, paths, settled, told } from '@/common/testing'
import { useRecoverPassword } from './useRecoverPassword'

const RECOVER = 'user/User/recoverPassword'

async function open(answers = {}) {
  const made = await openStill('pages/module_my/retrieve_pwd', useRecoverPassword, answers)
  Object.assign(made.page.form.fields, {
    phone: '13800000015',
    code: '123456',
    password: 'moon-7',
    confirm_password: 'moon-7',
  })
  made.page.hasAgreed.value = true
  return made
}

test.each([
  [{ code: 1, msg: 'success' }, '修改成功', ['pages/home/home']],
  [{ code: 1, msg: '密码已更新' }, '密码已更新', ['pages/home/home']],
  [{ code: 2, msg: '验证码已过期' }, '验证码已过期', ['pages/home/home', 'pages/module_my/retrieve_pwd']],
])('%j is told, and only a new password leads back', async (reply, note, way) => {
  const { page } = await open({ [RECOVER]: reply })
  page.form.submit()
  await settled()
  expect(told()).toBe(note)
  await settled(1000)
  expect([paths(), page.form.fields.code]).toEqual([way, '123456'])
})

test.each([
  [{ phone: '' }, 'phone', '请输入手机号'],
  [{ phone: '123' }, 'phone', '手机号格式错误'],
  [{ code: '' }, 'code', '请输入短信验证码'],
  [{ password: '' }, 'password', '请输入密码'],
  [{ confirm_password: '' }, 'confirm_password', '请输入确认密码'],
  [{ confirm_password: 'moon-8' }, 'confirm_password', '密码与确认密码不一致'],
])('%j is not sent', async (typed, field, complaint) => {
  const { page, asked } = await open()
  Object.assign(page.form.fields, typed)
  await page.form.submit()
  expect([told(), page.form.wrong, asked(RECOVER).length]).toEqual([complaint, field, 0])
})

test('without the tick nothing is sent', async () => {
  const { page, asked } = await open()
  page.hasAgreed.value = false
  await page.form.submit()
  expect([page.isMissing.value, asked(RECOVER).length]).toEqual([true, 0])
})
