/*
 * Lists the accounts that each world starts with. An entry tells only what sets its person apart,
 * and `addPerson` fills in the rest, such as no coins and a registration a year ago.
 */
import { nowInSeconds } from '../engine/time'
import type { Known } from './person'

/**
 * Ids have to be unique, as a later entry would replace an earlier one in `world.people`. Accounts
 * without a phone cannot be found by `findByPhone`.
 */
export const users: Known[] = [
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
  { id: 16, nickname: '初来', phone: '13800000016', reg_time: nowInSeconds() },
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
