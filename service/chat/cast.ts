/*
 * Writes the conversations that a fresh world starts with. Each one is a list of short lines that
 * say who spoke, how long before the last message, and what; a single function turns them into
 * full messages with ids, receivers and times. All times hang on the latest 1:40 at night, so the
 * talks look recent whenever the world is made. People and goods have to be in the world already,
 * since some messages are built from them.
 */
import type { Person, World } from '../engine/world'
import { priceOf, sellsMinutes } from '../prices'
import type { Conversation } from './conversation'
import type { Message } from './message'
import { talkWithService } from './serviceTalk'

/**
 * In minutes, like the times of the lines, not in seconds.
 */
const DAY = 24 * 60

/** A line of a conversation: who wrote it, how many minutes before the last one, and what. */
export type Line = [from: number, minutes: number, content: string, more?: Partial<Message>]

/**
 * For contents that travel as encoded JSON. The messages of type 10 and 11 below hold plain JSON
 * instead.
 */
const payload = (record: object) => encodeURIComponent(JSON.stringify(record))
/**
 * Spread over the defaults of a message, this replaces both type 1 and the sub_type 'message'.
 */
const notice = (type: number): Partial<Message> => ({ type, sub_type: 'notice' })
/**
 * The first argument goes into the tag as a whole attribute; an empty one leaves a coloured text
 * without a handler.
 */
const action = (call: string, text: string) => `<span style="color:#2BA0E7" ${call}>${text}</span>`

const suggestion = (person: Person) => ({
  id: person.id,
  headimg: person.headimg,
  nickname: person.nickname,
  rate: `${person.listener?.rate}%`,
  help: person.listener?.helped,
  price: priceOf(person),
  isMinuteCall: sellsMinutes(person),
})

/**
 * The price is read from the goods when the card is written, so goods 2702 must exist by then. The
 * title and the 30 minutes are fixed here and do not follow the goods.
 */
const callCard = ({ goods }: World, type: 0 | 1) =>
  payload({
    id: 2702,
    service_id: 2702,
    type,
    cate: 2,
    money: goods[2702].price,
    title: '语音通话 30分钟',
    day: 0,
    pc_num: 0,
    goods_id: 0,
    time: 30,
  })

/** 15 with 27: three evenings. Every kind of message stands among the newest twenty. */
const wanfeng = (world: World): Line[] => [
  [27, 6 * DAY + 95, `倾诉内容仅你们两人可见，开始前请阅读${action('onclick="pourMsg()"', '《倾述须知》')}`, notice(1)],
  [15, 6 * DAY + 94, '你好'],
  [15, 6 * DAY + 93.6, '我不知道从哪里说起'],
  [27, 6 * DAY + 92, '你好呀，晚风。那就不从头说，说说今天吧，今天吃饭了吗？'],
  [15, 6 * DAY + 90, '中午吃了，晚上没胃口'],
  [15, 6 * DAY + 89.5, '和他分手第十一天了，三年'],
  [27, 6 * DAY + 87, '三年，是一千多个“晚安”。这几天的晚上一定很长。'],
  [15, 6 * DAY + 85, '嗯……我总是忍不住去看他的朋友圈'],
  [27, 6 * DAY + 84.4, '想看就看，不用骂自己。看完了来跟我说一声，别一个人待着。'],
  [27, 6 * DAY + 80, callCard(world, 1), { type: 4 }],
  [15, 6 * DAY + 44, '谢谢你，今天好像能睡着了'],
  [27, 6 * DAY + 43, '晚安，窗户记得关小一点，今晚降温。'],

  [15, 2 * DAY + 130, '姐姐，我今天一个人去了以前常去的那片山坡'],
  [15, 2 * DAY + 129.6, '/uploads/img/hill.jpg', { type: 2 }],
  [27, 2 * DAY + 126, '好绿。风大不大？', { type: 12, quote_id: 14 }],
  [15, 2 * DAY + 125.4, '大。带了两瓶水，到了才想起来只有我一个人'],
  [27, 2 * DAY + 124.8, '/uploads/im/1.mp3', { type: 3, duration: 3000 }],
  [15, 2 * DAY + 120, '我在听', { type: 12, quote_id: 17 }],
  [15, 2 * DAY + 118, '后来另一瓶给了一个爬得满脸通红的小朋友，他说谢谢姐姐'],
  [27, 2 * DAY + 117.3, '那瓶水去了一个很好的地方。'],
  [27, 2 * DAY + 116.8, '下次', { withdrawal_status: 1 }],
  [27, 2 * DAY + 116.4, '等你哪天想换一条路走，告诉我，杭州有片茶山，秋天特别好看。'],
  [15, 2 * DAY + 110, '哈哈好，说定了'],
  [27, 2 * DAY + 107.6, `老师已离线，${action('onClick="noOnlineRemind()"', '上线后提醒我')}`, notice(1)],
  [15, 2 * DAY + 107, '那我先睡啦，晚安&#9790;'],

  [
    15,
    58,
    JSON.stringify({
      help_id: 309,
      conten: '凌晨一点，窗外的月亮特别亮。以前这种时候，我都会第一个拍给他看。',
      nickname: '晚风',
      create_time: '1小时前',
    }),
    notice(10),
  ],
  [15, 52, '姐姐，你还在吗'],
  [27, 51.3, '在呢。看到你的树洞了，月亮还亮着吗？'],
  [15, 49, '/uploads/img/window.jpg', { type: 2, width: 200, height: 200 }],
  [27, 48.3, '好看。谢谢你拍给我。', { type: 12, quote_id: 29 }],
  [15, 47.6, '他今天把我删了。我还以为我已经好了'],
  [27, 47.1, '/uploads/im/2.mp3', { type: 3, duration: 3000 }],
  [15, 41, '我是不是特别没出息，都两个星期了还在等他的消息', { withdrawal_status: 1 }],
  [27, 40.4, '不管刚才写了什么，都不用收回去。在我这里，难过没有期限。'],
  [27, 36.4, `老师可能正在通话中，${action('onClick="busyRemind()"', '空闲时提醒我')}`, notice(1)],
  [27, 36, JSON.stringify([2005, 2009, 2014].map((id) => suggestion(world.people[id]))), notice(11)],
  [15, 31, payload({ tip: '送给知夏老师一杯热茶', icon: '/uploads/gift/tea.png', number: 'x1' }), { type: 13 }],
  [27, 30.4, '接住了，还是温的&#9749;'],
  [27, 24, 'coupon', { type: 8, related_id: 5001 }],
  [27, 23.8, `优惠券已送出，对方可以在下单时使用。${action('', '再送一张')}`, { ...notice(7), push_staus: 1 }],
  [27, 23.4, callCard(world, 0), { type: 4 }],
  [27, 12, '邀请一位朋友来Velqa，你和朋友都能得到一张优惠券', { type: 9 }],
  [27, 11.5, '一张会动的贴纸', { type: 14 }],
  [27, 0.6, '不想说话也没关系，可以只把电话开着，我在这边看书。', { is_read: 0 }],
  [27, 0, '晚一点也行，灯给你留着。', { is_read: 0 }],
]

/** 1001 with 2002. */
const xiaoman: Line[] = [
  [1001, DAY + 40, '你好，请问现在方便吗'],
  [2002, DAY + 39.4, '方便的，刚泡好咖啡。怎么称呼你？'],
  [1001, DAY + 38.6, '叫我小满就行。我今天又加班到十点，在工位上突然就哭了'],
  [2002, DAY + 35, '小满，先喝口水。哭的时候旁边有人吗？'],
  [1001, DAY + 34.3, '没有，大家都走了，灯都灭了一半'],
  [2002, DAY + 33.7, '那现在这边有我。今天最累的是哪一件事，先说这一件。'],
  [1001, DAY + 20, '说出来好多了，我先去赶末班地铁'],
  [2002, DAY + 19.5, '好，到家报个平安。'],
]

/** Older evenings, so that the lists look lived in. */
const others: [mark_id: number, members: [number, number], Line[]][] = [
  [
    904,
    [15, 2009],
    [
      [15, 4 * DAY + 30, '今天也想听海浪'],
      [2009, 4 * DAY + 29, '好，躺好，把手机放远一点。我数到四，你吸气。'],
      [15, 4 * DAY - 420, '我又没听到最后&#9786;'],
      [2009, 4 * DAY - 430, '那就对啦，早安。'],
    ],
  ],
  [
    905,
    [15, 2007],
    [
      [15, 11 * DAY, '陈叔，我换工作了'],
      [2007, 11 * DAY - 4, '好事！新单位离家远不远？头一个礼拜别逞强，按时吃饭。'],
    ],
  ],
  [
    906,
    [1002, 27],
    [
      [1002, DAY + 200, '老师，我今天和妈妈说了“我不想”。'],
      [27, DAY + 196, '说出口的那一刻，是什么感觉？'],
      [1002, DAY + 190, '手在抖，但是没有道歉！'],
      [27, DAY + 188, '真好。今天值得吃顿好的。'],
    ],
  ],
  [
    907,
    [1003, 27],
    [
      [1003, 5 * DAY + 10, '谢谢老师，我睡着了，现在才看到消息'],
      [27, 5 * DAY, '那就好。今晚也早点躺下。'],
    ],
  ],
]

export function addConversations(world: World) {
  // The talk of 15 and 27 is written anew for each world because it reads from it; the others are
  // constant lists.
  const all: typeof others = [[903, [15, 27], wanfeng(world)], [55, [1001, 2002], xiaoman], ...others]
  for (const [mark_id, members, lines] of all)
    world.conversations[mark_id] = conversation(mark_id, members, lines, lastNight())
  // Its last message lies twelve days before that night. DAY counts minutes, so × 60 gives the
  // seconds to take off.
  world.conversations[908] = conversation(908, [15, 22], talkWithService, lastNight() - 12 * DAY * 60)
}

/**
 * Lines must run from the oldest to the newest: the first one gives opened_at, and ids rise with
 * the place. `last` is in seconds and is the time of a line with 0 minutes.
 */
export function conversation(mark_id: number, members: [number, number], lines: Line[], last: number): Conversation {
  // Places count from 1, so the first line of 903 becomes 90301. There is room for 99 lines: place
  // 101 of 903 would get 90401, the first id of 904.
  const midOf = (place: number) => mark_id * 100 + place
  // A line quotes by place, and quote_id 14 in 903 becomes 90314. A line put in before a quoted
  // one shifts the places, so the quotes after it need new numbers. The remaining extras are
  // spread last and win over the defaults, as is_read: 0 does for the two newest lines.
  const messages = lines.map(([from, minutes, content, { quote_id, ...more } = {}], at): Message => {
    // Minutes may be fractions: 0.6 is 36 s before the last message. Rounding keeps whole seconds.
    const timestamp = Math.round(last - minutes * 60)
    return {
      mid: midOf(at + 1),
      from,
      to: members[0] === from ? members[1] : members[0],
      type: 1,
      sub_type: 'message',
      content,
      timestamp,
      is_read: 1,
      duration: 0,
      withdrawal_status: 0,
      ...(quote_id && { quote_id: midOf(quote_id) }),
      ...(more.withdrawal_status && { withdrawal_time: timestamp + 40 }),
      ...more,
    }
  })
  // A conversation without lines counts as opened at `last`.
  return { mark_id, members, opened_at: messages[0]?.timestamp ?? last, messages }
}

/** The latest 1:40 in the night, in seconds. */
export function lastNight(): number {
  const night = new Date()
  // By the local clock of the machine.
  night.setHours(1, 40, 0, 0)
  // Between midnight and 1:40 today's moment is still to come, so yesterday's is taken: at 0:30 on
  // the 5th it is 1:40 on the 4th.
  if (night.getTime() > Date.now()) night.setDate(night.getDate() - 1)
  return Math.floor(night.getTime() / 1000)
}
