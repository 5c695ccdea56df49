// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from './ask'

type Service = ReturnType<typeof ask>

/**
 * The reply to `getCode` is only checked for success; the code itself is read out of
 * `world.codes`, so a test can go on without a real message to a phone.
 */
function receiveCode(service: Service, phone: string): string {
  expect(service(0, 'system/Sms/getCode', { phone, type: 'login' })).toMatchObject({ code: 1 })
  return service.world.codes[phone].code
}

test('a code lets its phone in once, a new phone gets an account, a blocked one a reason', () => {
  const service = ask()
  const enter = (phone: string, code: string) => service(0, 'user/User/phoneLogin', { phone, code })
  const code = receiveCode(service, '13911112222')
  expect(enter('13911112222', '000')).toMatchObject({ code: 0 })
  // The code was made for another phone, so it opens nothing here. Neither this try nor the wrong
  // `000` before it may use the code up, as the next log-in still needs it.
  expect(enter('13800000015', code)).toMatchObject({ code: 0 })
  const { data } = enter('13911112222', code)
  expect(data).toMatchObject({ token: `token of ${data.user.id}`, user: { phone: '13911112222', identity_id: 0 } })
  // The log-in above has spent the code, so the same phone and code fail the second time.
  expect(enter('13911112222', code)).toMatchObject({ code: 0 })
  expect(enter('13800000033', receiveCode(service, '13800000033'))).toMatchObject({ code: 405, msg: /封禁/ })
})

test('a forgotten password is set anew with a code, and only a strong one', () => {
  const service = ask()
  const phone = '13800000015'
  const code = receiveCode(service, phone)
  const recover = (password: string) =>
    service(0, 'user/User/recoverPassword', { phone, code, password, confirm_password: password })
  // A password that is too weak is refused without spending the code: the next line succeeds with
  // the same one.
  expect(recover('onlyletters')).toMatchObject({ code: 0 })
  expect(recover('new!pass1')).toMatchObject({ code: 1, msg: 'success' })
  const enter = (password: string) => service(0, 'user/User/passwordLogin', { phone, password }).code
  expect([enter('velqa15!'), enter('new!pass1')]).toEqual([0, 1])
})

test('teenage mode goes on and off with the guardian’s password alone', () => {
  const service = ask()
  const status = () => service(15, 'user/Teen/getStatus').data
  const change = (password: string, status: number) => service(15, 'user/Teen/setStatus', { password, status }).data
  expect(status()).toEqual({ status: 0, password_status: false })
  service(15, 'user/Teen/create', { password: '012345' })
  expect(status()).toEqual({ status: 1, password_status: true })
  // This is `012345` without its leading zero, as a number would be written. It must not match, so
  // the password has to be compared as text.
  expect(change('12345', 0)).toEqual({ check_result: false })
  expect(status().status).toBe(1)
  expect(change('012345', 0)).toEqual({ check_result: true })
  expect(status().status).toBe(0)
})

test('every sleep sound stands on one page of its category, and each play counts', () => {
  const service = ask()
  const page = (page: number) => service(0, 'index/AudioLink/getPageList', { cid: 1, page, show: 10 }).data
  const all = [...page(0).list, ...page(1).list]
  // Pages count from 0 here. Ten sounds a page make at most 20 in `all`; the set is as large as
  // `count` only if no sound is repeated or left out.
  expect(new Set(all.map(({ id }) => id)).size).toBe(page(0).count)
  service(0, 'index/AudioLink/updateReading', { id: all[0].id })
  // `all` was read before the play, so its number is the one to compare with. A list that handed
  // out the stored objects themselves would change along with them.
  expect(page(0).list[0].reading).toBe(all[0].reading + 1)
})
