import { conversation, type Line, lastNight } from '../chat/cast'
import type { World } from '../engine/world'
import { crowd } from '../people/crowd'

const COUNT = 45
const DAY = 24 * 60

/** 15 with many listeners and 27 with many users: more than one page of the list. */
export function addCrowd(world: World) {
  const listeners = Object.values(world.people).filter(({ id, listener }) => id > 10_000 && listener)
  for (let at = 0; at < COUNT; at++) {
    add(world, 2001 + at, [15, listeners[at].id], at)
    add(world, 3001 + at, [crowd[at].id, 27], at)
  }
}

/** The user writes first; every seventh answer of the other waits unread. */
function add(world: World, mark_id: number, members: [number, number], at: number) {
  const [question, answer] = talks[at % talks.length]
  const [asks, answers] = members[1] === 27 ? [members[1], members[0]] : members
  const minutes = (12 + at) * DAY - at * 37
  const lines: Line[] = [
    [asks, minutes, members[1] === 27 ? answer : question],
    [answers, minutes - 6, members[1] === 27 ? question : answer, { is_read: at % 7 === 3 ? 0 : 1 }],
  ]
  world.conversations[mark_id] = conversation(mark_id, members, lines, lastNight())
}

const talks = [
  ['在吗，今天有点难受', '在。不急，想从哪里说都可以。'],
  ['谢谢你昨天陪我', '昨晚睡得好一点了吗？'],
  ['他又没有回我', '等的时候，先给自己倒杯热水。'],
  ['我把简历投出去了！', '这一步不容易，真为你高兴。'],
  ['今天一个人吃了火锅', '点了什么？有没有给自己加份肉？'],
  ['不知道该不该说', '那就先不说，坐一会儿也行。'],
]
