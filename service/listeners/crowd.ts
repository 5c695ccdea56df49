/*
 * Fills a world with invented listeners for the crowd scene. Each one is computed from its
 * position alone, without chance, so the same position gives the same listener on every run. The
 * short lists are walked with different steps, which keeps neighbours from looking alike.
 */
import type { World } from '../engine/world'
import { listeners } from './cast'
import { addListener, type Entry } from './listener'
import { topics } from './topics'

const LISTENERS = 500
const concerns = topics.flatMap((topic) => topic.subjects.map(({ name }) => name))

/** Five hundred more listeners, all of one store: for lists that must stay smooth. */
export function addCrowd(world: World) {
  // Ranks go on where the cast ends: the first of the crowd gets listeners.length, so all of them
  // stand behind the cast.
  for (let at = 0; at < LISTENERS; at++) addListener(world, listenerAt(at), listeners.length + at)
}

/** Steps that share no factor with a list's length walk through all of it before they repeat. */
const pick = <T>(list: readonly T[], at: number, step = 1): T => list[(at * step) % list.length]

/**
 * Position 4 gives id 10005, a counsellor and a man, aged 23 + 44 % 38 = 29, at a price of 199 + 4
 * * 50 = 399. Its first concern is at index 4 * 7 = 28, which is 焦虑.
 */
function listenerAt(at: number): Entry {
  const first = pick(concerns, at, 7)
  const isCounsellor = at % 9 === 4
  const sex = at % 3 === 1 ? 1 : 2
  return {
    id: 10_001 + at,
    nickname: pick(surnames, at) + pick(givenNames, Math.floor(at / surnames.length) + at, 3),
    identity_id: isCounsellor ? 2 : undefined,
    sex,
    age: 23 + ((at * 11) % 38),
    family: pick(['单身', '已婚', '有孩已婚', '有对象', '离异', '离异有孩'] as const, at, 5),
    city: pick(cities, at, 5),
    titles: [isCounsellor ? '国家二级心理咨询师' : pick(['倾听师认证', '倾听师五星认证'], at)],
    subjects: [first, pick(concerns, at + 3, 11), pick(concerns, at + 9, 13)],
    introduction: `${pick(openings, at).replace('*', first)}${pick(closings, at, 5)}`,
    price: isCounsellor ? 199 + (at % 5) * 50 : 1 + (at % 5) * 0.5,
    isMinuteCall: !isCounsellor,
    status: pick([1, 1, 1, 2, 1, 3, 0, 1, 4] as const, at),
    isOffline: at % 9 === 6 || undefined,
    helped: 40 + ((at * 37) % 2600),
    hours: 60 + ((at * 53) % 3900),
    rate: 93 + (at % 8),
    returned: (at * 17) % 700,
    labels: pick([['深夜在线'], ['温和耐心', '回头客多'], ['三分钟内回复'], ['过来人']], at),
    reviews: [pick(['说完轻松多了。', '很耐心，没有打断我。', '下次还来。'], at)],
    hasPackages: at % 4 === 0,
    voice: at % 3 ? `/uploads/voice/${10_001 + at}.mp3` : '',
    shop_id: 4,
  }
}

/**
 * There are 25 of them. Position 25 starts again at 王, but its given name comes from 1 + 25, not
 * 25.
 */
const surnames = '王李张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗梁宋郑谢韩'.split('')
const givenNames = [
  '思远',
  '晓棠',
  '若溪',
  '以宁',
  '文心',
  '南星',
  '雨桐',
  '子安',
  '念初',
  '书瑶',
  '景明',
  '知微',
  '清欢',
  '予墨',
  '向晚',
  '一禾',
  '听澜',
  '望舒',
  '青柠',
  '安然',
  '慕白',
]
const cities = ['北京', '上海', '广州', '深圳', '成都', '杭州', '重庆', '武汉', '西安', '南京', '长沙', '青岛', '昆明']
/**
 * The star gives way to the listener's first concern. Only one is replaced, so an opening can hold
 * no second.
 */
const openings = [
  '关于“*”，我自己也走过很长一段路。',
  '“*”这件事，说给身边的人常常更累。',
  '来找我聊“*”的人很多，你不是唯一的一个。',
  '如果今晚又在想“*”，可以不用一个人想。',
]
const closings = [
  '慢慢说，我不赶时间。',
  '说得乱也没关系，我会跟上。',
  '先喝口水，我们从今天开始讲。',
  '你不需要先好起来，才来找我。',
  '不评判，不说教，只陪你。',
  '哪怕只是想听见有人说“我在”。',
]
