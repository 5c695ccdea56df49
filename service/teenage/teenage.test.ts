// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

test('teenage mode goes on and off with the guardian’s password alone', () => {
  const service = ask()
  const status = () => service(15, 'user/Teen/getStatus').data
  const change = (password: string, status: number) => service(15, 'user/Teen/setStatus', { password, status }).data
  expect(status()).toEqual({ status: 0, password_status: false })
  service(15, 'user/Teen/create', { password: '012345' })
  expect(status()).toEqual({ status: 1, password_status: true })
  expect(change('12345', 0)).toEqual({ check_result: false })
  expect(status().status).toBe(1)
  expect(change('012345', 0)).toEqual({ check_result: true })
  expect(status().status).toBe(0)
})
