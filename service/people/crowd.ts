/*
 * Crosses 12 moods with 14 names into 168 users, ids 20001 to 20168. The names shift by one with
 * each mood, and every third person in a row is online.
 */
import type { Known } from './person'

const moods = [
  '失眠的',
  '爱发呆的',
  '想家的',
  '加班的',
  '等雨停的',
  '晒太阳的',
  '赶末班车的',
  '不想说话的',
  '刚睡醒的',
  '数星星的',
  '怕冷的',
  '攒勇气的',
]
const names = [
  '小熊',
  '柚子',
  '云朵',
  '橘猫',
  '海豚',
  '吐司',
  '松鼠',
  '石头',
  '汽水',
  '蒲公英',
  '企鹅',
  '土豆',
  '风铃',
  '鲸鱼',
]

/** For a listener with a long day behind them. */
export const crowd: Known[] = moods.flatMap((mood, row) =>
  names.map((_, at) => ({
    id: 20_001 + row * names.length + at,
    nickname: mood + names[(at + row) % names.length],
    online_state: (row + at) % 3 ? 0 : 1,
    problems: ['失眠'],
  })),
)
