import { $user } from '@/common/user'
import type { UserInfo } from '@/common/user/types'
import { storage } from '@/platform/storage'

/** Somebody who looks for help. */
export const ann = { id: 15, uid: 15, nickname: '小安', headimg: '', identity_id: 0, is_phone: 1 }
/** Somebody else. */
export const ben = { ...ann, id: 1001, uid: 1001, nickname: '阿本' }
/** A listener. */
export const lea = { ...ann, id: 27, uid: 27, nickname: '知夏', identity_id: 1 }

/** This person signed in some time ago: nothing is asked for on their behalf now. */
export function signIn(person: UserInfo = ann, token = 'token') {
  storage.set('token', token)
  storage.set('userinfo', person)
  Object.assign($user, { token, userinfo: person })
}
