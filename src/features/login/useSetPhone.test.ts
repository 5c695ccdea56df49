import { expect, test } from 'vitest'
import { ann, ben, openStill, paths, settled, told } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { forgetParkedLogin } from './parked'
import { useSetPhone } from './useSetPhone'

const UPDATE = 'user/User/update'

/** Came with a WeChat account that has no phone. */
async function open(answers = {}, query: Record<string, string> = { type: 'login' }) {
  storage.set('token_temporary', 'parked')
  storage.set('userinfo_temporary', { ...ann, id: 0, is_phone: 0 })
  const made = await openStill('pages/module_my/set_phone', useSetPhone, answers, query)
  Object.assign(made.page.form.fields, { phone: '13800000015', sms_code: '123456' })
  return made
}

const parked = () => storage.get('token_temporary')

test.each([
  [{ code: 1, data: '绑定成功' }, ['parked', 15]],
  [{ code: 407, data: { token: 'joined', user: ben } }, ['joined', 1001]],
])('%j ends the log-in that waits, and later ones are changes of the number', async (reply, session) => {
  const { page, sent } = await open({ [UPDATE]: reply })
  page.form.submit()
  await page.form.submit()
  await settled()
  expect([$user.token, $user.userinfo.id]).toEqual(session)
  expect([parked(), told()]).toEqual([undefined, '绑定成功'])
  const tokens = () => sent.filter(({ path }) => path === UPDATE).map(({ headers }) => headers.token)
  expect(tokens()).toEqual(['parked'])
  await settled(1000)
  expect(paths()).toEqual(['pages/my/my'])
  page.form.submit()
  await settled()
  expect(tokens()).toEqual(['parked', session[0]])
})

test('a wrong code leaves the log-in waiting, a refused token ends it', async () => {
  const { page, answers } = await open({ [UPDATE]: { code: 0, msg: '验证码错误' } })
  await page.form.submit()
  expect([parked(), page.form.fields.sms_code, $user.token]).toEqual(['parked', '123456', ''])
  answers[UPDATE] = { code: 401 }
  await page.form.submit()
  expect(parked()).toBeUndefined()
})

test('leaving gives the log-in up, after a question, also while a number is being bound', async () => {
  const { page } = await open({ [UPDATE]: { code: 407, data: { token: 'joined', user: ben } } })
  systemBack()
  expect(dialog.value).toMatchObject({ kind: 'modal', title: '确认要退出吗?' })
  systemBack()
  await settled()
  expect([dialog.value, parked(), pages.isTop('pages/module_my/set_phone')]).toEqual([undefined, 'parked', true])
  systemBack()
  if (dialog.value?.kind === 'modal') dialog.value.answer(true)
  page.form.submit()
  await settled()
  expect([parked(), paths(), $user.token]).toEqual([undefined, ['pages/home/home'], ''])
  expect(page.form.isBusy).toBe(false)
})

test('a late answer ends no other log-in that waits by now', async () => {
  const late = () => {
    storage.set('token_temporary', 'another')
    return {}
  }
  const { page } = await open({ [UPDATE]: late })
  page.form.submit()
  await settled()
  expect([$user.token, parked(), told()]).toEqual(['', 'another', undefined])
})

test('whoever has got in another way has nothing to bind', async () => {
  await open()
  events.emit('joinedSession', {})
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
})

test.each([
  ['', {}],
  [', also by a link for a log-in that waits when none does', { type: 'login' }],
])('a signed-in person changes the number and keeps the session%s', async (_, query: Record<string, string>) => {
  const { page } = await open({ [UPDATE]: { code: 407, data: { token: 'joined', user: ben } } }, query)
  $user.setUserInfoStorage(ann, 'own')
  forgetParkedLogin()
  await Promise.all([page.form.submit(), settled(1000)])
  expect([$user.token, paths()]).toEqual(['own', ['pages/my/my']])
})
