import type { UserInfo } from '@/common/user/types'
import type { Person } from './world'

/** A person as the log-ins and the app's own record show them. */
export function asUser(person: Person): UserInfo {
  const { id, nickname, headimg, identity_id, teacher_type, online_state, phone, reg_time } = person
  return {
    id,
    uid: id,
    nickname,
    headimg,
    number: String(800_000 + id),
    identity_id,
    teacher_type,
    online_state,
    is_phone: phone ? 1 : 0,
    phone,
    pay_openid: '',
    reg_time,
  }
}
