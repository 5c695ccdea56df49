import { expect, test } from 'vitest'
import { ann, ben, newest, openStill, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useLoginForm } from './useLoginForm'

const CODE = 'user/User/phoneLogin'
const PASSWORD = 'user/User/passwordLogin'

async function open(answers = {}, mayEnter = () => true) {
  storage.set('sharecode', 'friend7')
  const made = await openStill('pages/login/login', () => useLoginForm(mayEnter), answers)
  Object.assign(made.page.form.fields, { phone: '13800000015', code: ' 123456 ', password: ' moon 7' })
  return made
}

test('a code lets in: the session is there before the new connection, and the page beneath comes back', async () => {
  const { page, asked } = await open({ [CODE]: { msg: '登录成功', data: { token: 'new', user: { ...ann, id: 0 } } } })
  storage.set('token_temporary', 'somebody’s')
  page.form.submit()
  await page.form.submit()
  await settled()
  expect(asked(CODE)).toEqual([
    expect.objectContaining({ phone: '13800000015', code: '123456', invite_code: 'friend7', client_type: 3 }),
  ])
  expect([$user.token, $user.userinfo.id, storage.get('set_uid')]).toEqual(['new', 15, 15])
  expect(storage.get('token_temporary')).toBeUndefined()
  expect(newest().accept().sent).toMatchObject([{ type: 'bind', uid: 15, token: 'new' }])
  expect([told(), paths()]).toEqual(['登录成功', ['pages/home/home', 'pages/login/login']])
  await settled(1000)
  expect(paths()).toEqual(['pages/home/home'])
})

test('a password is sent as it was typed, without the invite code', async () => {
  const { page, asked } = await open()
  page.changeMode('password')
  await page.form.submit()
  const [sent] = asked(PASSWORD)
  expect(sent).toMatchObject({ phone: '13800000015', password: ' moon 7' })
  expect(sent).not.toHaveProperty('invite_code')
})

test.each([
  ['phone', { phone: '10212340000' }, '手机号格式错误'],
  ['phone', { code: ' ' }, '请输入短信验证码'],
  ['password', { password: '' }, '请输入密码'],
] as const)('in the mode %s %j is not sent', async (mode, typed, complaint) => {
  const { page, asked } = await open()
  page.changeMode(mode)
  Object.assign(page.form.fields, typed)
  await page.form.submit()
  expect([told(), page.form.wrong]).toEqual([complaint, Object.keys(typed)[0]])
  expect([...asked(CODE), ...asked(PASSWORD)]).toEqual([])
})

test('the page has done its work once somebody has signed in in another window', async () => {
  await open()
  events.emit('joinedSession', {})
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
})

test('whoever has not agreed to the terms is not let in', async () => {
  const { page, asked } = await open({}, () => false)
  await page.form.submit()
  expect(asked(CODE)).toEqual([])
})

test.each([
  [{ code: 405, msg: '账号已被封禁' }, ['账号已被封禁', undefined]],
  [{ code: 1, msg: '稍后再试' }, [undefined, '稍后再试']],
  [{ code: 0, msg: '验证码错误' }, [undefined, '验证码错误']],
])('%j brings no session and keeps what was typed', async (reply, messages) => {
  const { page } = await open({ [CODE]: reply })
  await page.form.submit()
  const question = dialog.value?.kind === 'modal' ? dialog.value.content : undefined
  expect([question, told()]).toEqual(messages)
  await settled(1000)
  expect([$user.token, page.form.fields.phone, page.form.isBusy]).toEqual(['', '13800000015', false])
  expect(paths()).toHaveLength(2)
})

test.each([
  ['session', { data: { token: 'late', user: ann } }],
  ['refusal', { code: 405, msg: '账号已被封禁' }],
])('a late %s changes nothing for somebody who has got in another way since', async (_, reply) => {
  const late = async () => {
    await Promise.resolve()
    signIn(ben, 'second')
    return reply
  }
  const { page } = await open({ [CODE]: late })
  await page.form.submit()
  expect([$user.token, told(), dialog.value]).toEqual(['second', undefined, undefined])
})

test('somebody who goes on meanwhile stays there, and does not come back to the form', async () => {
  const { page } = await open({ [CODE]: { data: { token: 'new', user: ann } } })
  page.form.submit()
  await settled()
  pages.push('pages/module_my/about')
  await settled(2000)
  expect(paths()).toEqual(['pages/home/home', 'pages/login/login', 'pages/module_my/about'])
  pages.back()
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
})

test('whoever goes back and opens the form anew is in with the first one', async () => {
  const login = { data: { token: 'new', user: ann } }
  const late = () => new Promise<typeof login>((done) => setTimeout(() => done(login), 3000))
  const { page } = await open({ [CODE]: late })
  page.form.submit()
  await settled()
  pages.back()
  pages.push('pages/login/login')
  await settled(2000)
  expect(paths()).toHaveLength(2)
  await settled(1000)
  expect([$user.token, paths()]).toEqual(['new', ['pages/home/home']])
})

/** No answer comes, so the person opens the form anew and sends it once more. */
async function logInTwice(firstMs: number, secondMs: number) {
  const after = (ms: number, reply: object) => () => new Promise<object>((done) => setTimeout(done, ms, reply))
  const entry = (token: string) => ({ data: { token, user: ann } })
  const forms: ReturnType<typeof useLoginForm>['form'][] = []
  const openForm = () => forms.push(useLoginForm(() => true).form)
  const { answers } = await openStill('pages/login/login', openForm, {
    // The service ends the first session by the second one.
    'user/User/getV3UserInfo': ({ headers }) =>
      after(100, headers.token === 'first' ? { code: 409, msg: '在别处登录' } : {})(),
  })
  const submit = (token: string, ms: number) => {
    answers[CODE] = after(ms, entry(token))
    const form = forms[forms.length - 1]
    Object.assign(form.fields, { phone: '13800000015', code: '123456' })
    form.submit()
    return settled()
  }
  await submit('first', firstMs)
  pages.back()
  pages.push('pages/login/login')
  await settled(100)
  await submit('second', secondMs)
}

test.each([
  ['together', 1990],
  ['one after the other', 500],
  ['the other way round', 3000],
])('whoever logs in twice is in with the second one, also when both are answered %s', async (_, ms) => {
  await logInTwice(ms, 1900)
  await settled(4000)
  expect([$user.token, dialog.value]).toEqual(['second', undefined])
})

test('whoever has logged out since is not let in again by the first one', async () => {
  await logInTwice(3000, 100)
  await settled(500)
  expect($user.token).toBe('second')
  $user.setUserInfoStorage(false)
  await settled(4000)
  expect([$user.token, dialog.value]).toEqual(['', undefined])
})
