import type { Conversation, Person } from '../world'

const YEAR_S = 365 * 86_400

const plain: Omit<Person, 'id' | 'nickname'> = {
  headimg: '',
  phone: '',
  password: '',
  identity_id: 0,
  teacher_type: 0,
  online_state: 1,
  coins: 0,
  has_paid: false,
  reg_time: Math.floor(Date.now() / 1000) - YEAR_S,
  birthday: '1995年06月18日',
}

const cast: (Partial<Person> & Pick<Person, 'id' | 'nickname'>)[] = [
  { id: 15, nickname: '晚风', phone: '13800000015', password: 'velqa15!', coins: 100, has_paid: true },
  { id: 1001, nickname: '小满', phone: '13800001001', coins: 100 },
  { id: 16, nickname: '初来', phone: '13800000016', reg_time: Math.floor(Date.now() / 1000) },
  { id: 27, nickname: '林知夏', phone: '13800000027', identity_id: 1 },
  { id: 2001, nickname: '沈静', phone: '13800002001', identity_id: 1 },
  { id: 2002, nickname: '周予安', phone: '13800002002', identity_id: 1 },
  { id: 28, nickname: '陈一诺', phone: '13800000028', identity_id: 1 },
  { id: 29, nickname: '许清和', phone: '13800000029', identity_id: 1, teacher_type: 3 },
  { id: 30, nickname: '顾言', phone: '13800000030', identity_id: 1, teacher_type: 4 },
  { id: 31, nickname: '微信用户' },
  { id: 32, nickname: '苏明远', phone: '13800000032', identity_id: 2 },
  { id: 33, nickname: '已封禁', phone: '13800000033', is_blocked: true },
  { id: 22, nickname: '客服小薇', phone: '13800000022' },
]

export function people(): Record<number, Person> {
  return Object.fromEntries(cast.map((one) => [one.id, { ...plain, headimg: `/uploads/head/${one.id}.png`, ...one }]))
}

export function conversations(): Record<number, Conversation> {
  return {}
}
