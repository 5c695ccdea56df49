// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

type Service = ReturnType<typeof ask>

/**
 * Asks for a code as the app does, then reads it from the world's table, where a user would read
 * it in a message.
 */
function receiveCode(service: Service, phone: string): string {
  expect(service(0, 'system/Sms/getCode', { phone, type: 'login' })).toMatchObject({ code: 1 })
  return service.world.codes[phone].code
}

test('a code lets its phone in once, a new phone gets an account, a blocked one a reason', () => {
  const service = ask()
  const enter = (phone: string, code: string) => service(0, 'user/User/phoneLogin', { phone, code })
  const code = receiveCode(service, '13911112222')
  // Neither a wrong code nor the right one with another phone may use it up: the log-in after
  // these two still needs it.
  expect(enter('13911112222', '000')).toMatchObject({ code: 0 })
  expect(enter('13800000015', code)).toMatchObject({ code: 0 })
  const { data } = enter('13911112222', code)
  expect(data).toMatchObject({ token: `token of ${data.user.id}`, user: { phone: '13911112222', identity_id: 0 } })
  // The same phone and code worked just before, so this refusal shows that a code is spent by its
  // first success.
  expect(enter('13911112222', code)).toMatchObject({ code: 0 })
  expect(enter('13800000033', receiveCode(service, '13800000033'))).toMatchObject({ code: 405, msg: /封禁/ })
})

test('a forgotten password is set anew with a code, and only a strong one', () => {
  const service = ask()
  const phone = '13800000015'
  const code = receiveCode(service, phone)
  const recover = (password: string) =>
    service(0, 'user/User/recoverPassword', { phone, code, password, confirm_password: password })
  // The refused password leaves the code unspent; the next call succeeds with the same one.
  expect(recover('onlyletters')).toMatchObject({ code: 0 })
  expect(recover('new!pass1')).toMatchObject({ code: 1, msg: 'success' })
  const enter = (password: string) => service(0, 'user/User/passwordLogin', { phone, password }).code
  // The old password no longer lets the user in, and the new one does.
  expect([enter('velqa15!'), enter('new!pass1')]).toEqual([0, 1])
})
