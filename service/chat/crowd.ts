import { DAY_S } from '../engine/time'
import type { World } from '../engine/world'
import { conversation, type Line, lastNight } from './cast'

const MESSAGES = 1000

/** 15 with 2001 over a thousand messages. */
export function addLongConversation(world: World) {
  const lines = Array.from({ length: MESSAGES }, lineAt)
  world.conversations[1000] = conversation(1000, [15, 2001], lines, lastNight() - DAY_S)
}

const lineAt = (_: unknown, at: number): Line => {
  const list = at % 2 ? answers : words
  return [at % 2 ? 2001 : 15, (MESSAGES - at) * 7, list[Math.floor(at / 2) % list.length]]
}

const words = [
  '今天又下雨了',
  '刚下班，在路上',
  '他没有回我',
  '我好像比上周好一点了',
  '晚饭煮了面，加了两个蛋',
  '睡不着，你在吗',
  '我把聊天记录删了',
  '明天要去见一个老朋友，有点紧张',
  '突然想起小时候的事',
  '谢谢你一直听我说这些',
  '周末不知道做什么好',
]
const answers = [
  '我在，慢慢说。',
  '带伞了吗？先别淋着。',
  '等回复的时候，时间会变得很长。',
  '好一点点也是好，记下来。',
  '两个蛋，很好，今天对自己不错。',
  '那就先躺着，不用逼自己睡。',
  '删的时候，心里是什么感觉？',
  '紧张说明你在乎。想好第一句说什么了吗？',
  '想讲讲吗？我听着。',
  '不用谢，是你自己愿意说的。',
  '可以什么都不做，也算过周末。',
  '晚安，明天见。',
  '今天说到这里也可以。',
]
