import { expect, test, vi } from 'vitest'
import { openStill, settled, told } from '@/common/testing'
import { isMobileNumber, tidyPhone } from '@/components/form/phone'
import { isNumberInSequence } from './useLoginForm'
import { useSmsCode } from './useSmsCode'

const CODE = 'system/Sms/getCode'
const CONFIG = 'system/Sms/getConfig'

function open(options: Partial<Parameters<typeof useSmsCode>[0]> = {}, answers = {}) {
  const use = () => useSmsCode({ type: 'binding', phone: () => '13800000015', ...options })
  return openStill('pages/module_my/set_phone', use, answers)
}

test('which numbers count, and what becomes of pasted ones', () => {
  const mobile = ['13800000015', '19912345678', '12800000015', '1380000001', '138000000155', '']
  expect(mobile.filter(isMobileNumber)).toEqual(mobile.slice(0, 2))
  const inSequence = ['10212345', '10212341100', '10212340001', '1021234', '10212340000', '10212341101', '102123412x']
  expect(inSequence.filter(isNumberInSequence)).toEqual(inSequence.slice(0, 3))
  expect(['+86 138 0000-0015', '008613800000015', '138000000155'].map(tidyPhone)).toEqual(Array(3).fill('13800000015'))
})

test('a code is sent once a minute, however often the button is tapped', async () => {
  const { page, asked } = await open()
  await Promise.all([page.getCode(), page.getCode()])
  expect(asked(CODE)).toEqual([{ phone: '13800000015', type: 'binding' }])
  expect(page.label.value).toBe('60 秒后重试')
  await vi.advanceTimersByTimeAsync(59_000)
  await page.getCode()
  await page.getCodeWith({ request_id: 'late' })
  expect([page.label.value, asked(CODE).length]).toEqual(['1 秒后重试', 1])
  await vi.advanceTimersByTimeAsync(1000)
  expect(page.label.value).toBe('获取验证码')
  await page.getCode()
  expect(asked(CODE)).toHaveLength(2)
})

test('a clock that is set back does not make anybody wait longer', async () => {
  const { page } = await open()
  await page.getCode()
  await vi.advanceTimersByTimeAsync(3000)
  vi.setSystemTime(Date.now() - 3_600_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(page.secondsLeft.value).toBe(56)
})

test.each([
  ['', false, '请输入手机号'],
  ['123', false, '手机号格式错误'],
  ['123', true, ''],
])('the number %j is sent as it is only for a log-in', async (phone, takesAnyNumber, complaint) => {
  const { page, asked } = await open({ phone: () => phone, takesAnyNumber })
  await page.getCode()
  expect([told(), asked(CODE).length]).toEqual([complaint, complaint ? 0 : 1])
})

test.each([
  ['', { data: { captcha: true } }],
  [', also when that was not heard at first', new Response('', { status: 502 })],
])('with the captcha on nothing is sent before it is passed%s', async (_, first) => {
  const { page, asked, answers } = await open({}, { [CONFIG]: first })
  await settled()
  answers[CONFIG] = { data: { captcha: true } }
  const openCaptcha = vi.fn()
  await page.getCode(openCaptcha)
  expect([openCaptcha.mock.calls.length, asked(CODE).length]).toEqual([1, 0])
  await page.getCodeWith({ request_id: 'ticket' })
  expect(asked(CODE)).toEqual([{ phone: '13800000015', type: 'binding', request_id: 'ticket' }])
})

test.each([
  [{ code: 2, msg: '今天的验证码已用完' }, false, 60],
  [{ code: 2, msg: '今天的验证码已用完' }, true, 0],
  [{ code: 0, msg: '今天的验证码已用完' }, false, 0],
])('after %j the button rests or not', async (reply, waitsOnlyWhenSent, seconds) => {
  const { page } = await open({ waitsOnlyWhenSent }, { [CODE]: reply })
  await page.getCode()
  expect([told(), page.secondsLeft.value]).toEqual([reply.msg, seconds])
})
