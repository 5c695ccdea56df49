import { randomInt, randomUUID } from 'node:crypto'
import { done, refuse, type Subject } from '../engine/subject'
import type { World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** The last SMS code by phone number. */
    codes: Record<string, { code: string; isSpent: boolean }>
    /** Passed captchas that have not been used yet. */
    tickets: string[]
  }
}

export const sms: Subject = {
  paths: {
    'system/Sms/getConfig': ({ world }) => done({ captcha: world.switches.captcha }),
    'system/Sms/verifyCaptcha': ({ fields, world }) => {
      if (!fields.CaptchaVerifyParam || fields.CaptchaVerifyParam === 'fail') return refuse('验证未通过，请重试')
      const request_id = randomUUID()
      world.tickets.push(request_id)
      return done({ request_id })
    },
    'system/Sms/getCode': ({ fields, world }) => {
      if (!isPhone(fields.phone)) return refuse('手机号格式错误')
      if (world.switches.captcha && !takeTicket(world, fields.request_id)) return refuse('请先完成安全验证')
      world.codes[fields.phone] = { code: String(randomInt(100_000, 1_000_000)), isSpent: false }
      return done({}, '验证码已发送')
    },
  },
  tables: () => ({ codes: {}, tickets: [] }),
  controls: {
    code: ({ world }, { phone }) => ({ code: world.codes[phone]?.code ?? '' }),
  },
}

/** Whether the code is the last one sent to the number. A code counts once. */
export function takeCode(world: World, phone: string, code: unknown): boolean {
  const sent = world.codes[phone]
  if (!sent || sent.isSpent || sent.code !== String(code)) return false
  sent.isSpent = true
  return true
}

/** Each passed captcha pays for one SMS. */
function takeTicket(world: World, id: string): boolean {
  const isKnown = world.tickets.includes(id)
  world.tickets = world.tickets.filter((ticket) => ticket !== id)
  return isKnown
}

/** Mobile numbers, and the service's own test numbers. */
const isPhone = (phone: unknown) => /^(1[3-9]\d{9}|1021234\d{1,4})$/.test(String(phone))
