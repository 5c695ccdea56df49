/** Somebody who looks for help. */
export const ann = { id: 15, uid: 15, nickname: '小安', headimg: '', identity_id: 0, is_phone: 1 }
