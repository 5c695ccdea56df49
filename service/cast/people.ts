/*
 * Builds the people of a fresh world, keyed by their ids. Listeners come from short entries and
 * users from the list here; both pass through the same step, which fills in whatever they leave
 * out. Each world gets new person objects, though lists inside them, such as the problems, are
 * still those of the entries.
 */
import type { Person } from '../world'
import { type Entry, headOf, listeners, usual } from './listeners'

const YEAR_S = 365 * 86_400

/**
 * The least that must be told of a person is an id and a nickname.
 */
type Known = Partial<Person> & Pick<Person, 'id' | 'nickname'>

/**
 * Nobody here names an identity_id, so all of them get 0 and have no listener part.
 */
const users: Known[] = [
  {
    id: 15,
    nickname: '晚风',
    phone: '13800000015',
    password: 'velqa15!',
    coins: 100,
    has_paid: true,
    problems: ['失恋分手', '失眠'],
    question: '分手两个星期了，白天还好，一到晚上就特别难熬，想有人陪我说说话。',
  },
  { id: 1001, nickname: '小满', phone: '13800001001', coins: 100, problems: ['加班倦怠'] },
  { id: 16, nickname: '初来', phone: '13800000016', reg_time: Math.floor(Date.now() / 1000) },
  { id: 31, nickname: '微信用户' },
  { id: 33, nickname: '已封禁', phone: '13800000033', is_blocked: true },
  { id: 22, nickname: '客服小薇', phone: '13800000022' },
  { id: 1002, nickname: '橘子汽水', has_paid: true, problems: ['原生家庭', '边界感'] },
  { id: 1003, nickname: '不吃香菜', has_paid: true, online_state: 0, problems: ['失眠'] },
  { id: 1004, nickname: '南山以南', problems: ['异地恋', '安全感'], question: '异地第二年，每次视频挂掉以后都会哭。' },
  { id: 1005, nickname: '一只刺猬', online_state: 0, problems: ['朋友疏远'] },
  { id: 1006, nickname: '蓝莓不酸', problems: ['考研考公'], question: '还有四十天考试，背不进去，怕让爸妈失望。' },
  { id: 1007, nickname: '云朵面包', problems: ['产后情绪'], question: '宝宝三个月，我好像不会笑了。' },
  { id: 1008, nickname: '末班车', online_state: 0, problems: ['裸辞迷茫'] },
  { id: 1009, nickname: '山茶', problems: ['婚前焦虑'] },
]

/**
 * By id, for listeners only. One who is not in here gets an empty phone.
 */
const phones: Record<number, string> = {
  27: '13800000027',
  28: '13800000028',
  29: '13800000029',
  30: '13800000030',
  32: '13800000032',
  2001: '13800002001',
  2002: '13800002002',
}

export const people = (): Record<number, Person> =>
  Object.fromEntries([...listeners.map(personOf), ...users.map(complete)].map((person) => [person.id, person]))

/**
 * The rank is the entry's place in the list, from 0, because map hands it over. What is not taken
 * out by name goes into the listener part, where it overrides the usual values. An entry without
 * an identity_id becomes 1.
 */
export function personOf(entry: Entry, rank: number): Person {
  const { id, nickname, identity_id = 1, teacher_type = 0, isOffline, ...listener } = entry
  return complete({
    id,
    nickname,
    identity_id,
    teacher_type,
    headimg: headOf(id, listener.sex),
    online_state: isOffline ? 0 : 1,
    phone: phones[id] ?? '',
    listener: { ...usual, ...listener, rank },
  })
}

/** Fills in what a person of the cast does not tell. */
export const complete = (person: Known): Person => ({
  headimg: `/uploads/head/${person.id}.png`,
  phone: '',
  password: '',
  identity_id: 0,
  teacher_type: 0,
  online_state: 1,
  coins: 0,
  has_paid: false,
  reg_time: Math.floor(Date.now() / 1000) - YEAR_S,
  birthday: '1995年06月18日',
  ...person,
})
