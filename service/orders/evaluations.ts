/*
 * Keeps what buyers say of listeners and serves it to clients. A buyer evaluates a paid order
 * once; the listener may then feature the evaluation and answer it once, both by changing the
 * stored record in place. Readers get views built from that record, which withhold the name and
 * picture of an anonymous writer. New evaluations are stored through addEvaluation, while the
 * starting quotes are pushed directly.
 */
import { cut, pageOf } from '../engine/lists'
import { concerning, done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { listenersOf } from '../listeners/listener'
import { notify, ORDERS } from '../notices/notice'
import { hide } from '../relations/unknown'
import { type Order, wayOf } from './order'

declare module '../engine/world' {
  interface World {
    /** What people say of listeners. */
    evaluations: Evaluation[]
  }
}

interface Evaluation {
  id: number
  /** Empty for those from before the world began. */
  order_id: string
  by: number
  listener: number
  is_anonymous: boolean
  /** "1" not content, "2" so so, "3" content. */
  cacsi: string
  tags: string[]
  content: string
  timestamp: number
  /** What was bought. */
  buy: string
  /** 1 once the listener has featured it. */
  is_option: 0 | 1
  comments: { name: string; content: string }[]
  /** The service has written it for somebody who said nothing. */
  is_automatic?: boolean
}

const attitudes: Record<string, string> = { 1: '不满意', 2: '一般', 3: '满意' }
/** Nobody can be found by it. */
const ANONYMOUS_ID = 900_000
const MOST_LETTERS = 200
const MOST_REPLY_LETTERS = 350

/** For what is said of oneself. */
const own = concerning(({ fields, me, world }) => {
  // Requiring me as the listener means that an evaluation of somebody else is treated exactly like
  // a missing one, so the handlers built on this need no ownership check.
  const id = Number(fields.evaluate_id ?? fields.id)
  return world.evaluations.find((one) => one.id === id && one.listener === me.id)
}, '评价不存在')

export const evaluations: Required<Pick<Subject, 'paths' | 'tables' | 'cast'>> = {
  paths: {
    'order/Evaluate/create': signedIn((call) => {
      const { fields, me, world } = call
      // hasOwn keeps inherited names such as "constructor" from passing for an order.
      const order = Object.hasOwn(world.orders, String(fields.order_id)) ? world.orders[fields.order_id] : undefined
      if (order?.by !== me.id || order.pay_status !== 1 || !order.listener) return refuse('订单不存在')
      if (evaluationOf(world, order)) return refuse('您已评价过该订单')
      const content = String(fields.content ?? '').trim()
      if (!content) return refuse('详细描述不能为空')
      addEvaluation(world, order, {
        is_anonymous: Number(fields.type) === 2,
        cacsi: String(fields.cacsi ?? ''),
        tags: String(fields.label ?? '')
          .split(' ')
          .filter(Boolean),
        content: keepText(content.slice(0, MOST_LETTERS)),
      })
      notify(call, order.listener, {
        kind: 'order',
        title: '订单已评价',
        text: `“${order.title}”有了新的评价。`,
        message_type: ORDERS,
      })
      return done()
    }),
    'order/Evaluate/isOption': own(({ fields }, evaluation) => {
      // A missing or unreadable is_option becomes NaN and counts as 0, so leaving it out ends the
      // featuring.
      evaluation.is_option = Number(fields.is_option) ? 1 : 0
      return done()
    }),
    'order/EvaluateComments/create': own(({ fields }, { comments }) => {
      const content = String(fields.content ?? '').trim()
      if (!content) return refuse('回复内容不能为空')
      if (comments.length) return refuse('您已回复过该评价')
      // comments is the stored array itself, so the push is what saves the reply and what makes a
      // second attempt fail the length check.
      comments.push({ name: '倾听师回复', content: keepText(content.slice(0, MOST_REPLY_LETTERS)) })
      return done()
    }),
    'order/Evaluate/details': ({ fields, me, world }) => {
      const all = evaluationsOf(world, Number(fields.uid)).filter((one) => !(fields.type === '0' && one.is_automatic))
      // Tags are counted over the whole filtered list, not over the page that is returned: two
      // evaluations sharing a tag give it a num of 2.
      const tags = all.flatMap((one) => one.tags)
      return done({
        list: cut(all, fields).map((one) => asItem(world, one, me)),
        list_count: all.length,
        tagList: [...new Set(tags)].map((text) => ({
          text,
          num: tags.filter((tag) => tag === text).length,
          active: 1,
        })),
      })
    },
    // Those that listeners have featured.
    'order/Evaluate/reviews': ({ fields, world }) => {
      const all = world.evaluations.filter((one) => one.is_option).sort((a, b) => b.timestamp - a.timestamp)
      return done(pageOf(all, fields, (one) => asPraise(world, one)))
    },
  },
  tables: () => ({ evaluations: [] }),
  /** What the directory quotes of each listener. */
  cast(world) {
    const writers = [1002, 1003, 1004, 1006, 1009]
    const automatic = '用户未在规定时间内评价，系统默认好评。'
    // The entry at place 0 is featured and the one at place 1 is anonymous. Ages grow by nine
    // days: 3, 12, 21. For a listener with id 27 the first writer is at 27 % 5 = 2, which is 1004.
    for (const {
      id: listener,
      listener: { reviews },
    } of listenersOf(world))
      for (const [place, content] of [...reviews, automatic].entries())
        world.evaluations.push({
          id: world.evaluations.length + 1,
          order_id: '',
          by: writers[(listener + place) % writers.length],
          listener,
          is_anonymous: place === 1,
          cacsi: '3',
          tags: place ? ['很贴心，很专业'] : ['服务态度很好', '很贴心，很专业'],
          is_automatic: content === automatic,
          content,
          timestamp: nowInSeconds() - (3 + place * 9) * DAY_S,
          buy: '语音通话',
          is_option: place ? 0 : 1,
          comments: [],
        })
  },
}

const signs = ['白羊座', '金牛座', '双子座', '巨蟹座', '狮子座', '处女座', '天秤座', '天蝎座', '射手座', '双鱼座']

/** An evaluation beside the listener whom it is about. */
function asPraise({ people }: World, { by, listener: id, is_anonymous, ...said }: Evaluation) {
  const { nickname, headimg, listener } = people[id]
  const { cacsi, timestamp, buy, content } = said
  // Spreading false adds nothing, so an anonymous evaluation has no users field at all. is_option
  // can be a fixed 1 because the caller keeps only featured ones. The sign follows from the id: 27
  // % 10 = 7.
  return {
    ...(!is_anonymous && { users: { headimg: people[by].headimg, nickname: people[by].nickname } }),
    ...{ is_option: 1, cacsi: Number(cacsi), create_time: timestamp, buy, content },
    teacher: {
      ...{ id, headimg, nickname },
      age: listener?.age,
      position: listener?.titles.at(-1),
      constellation: signs[id % signs.length],
      label: listener?.subjects.slice(0, 3),
    },
  }
}

type Words = Pick<Evaluation, 'content'> & Partial<Evaluation>

/**
 * Defaults stand first and words last, so a caller can replace them, as the cast does with
 * timestamp. An earlier evaluation of the order is not looked for here; the create path asks
 * evaluationOf first. Ids are length + 1 and stay unique only while nothing is removed from the
 * list.
 */
export function addEvaluation(world: World, order: Order, words: Words) {
  world.evaluations.push({
    id: world.evaluations.length + 1,
    order_id: order.order_id,
    by: order.by,
    listener: order.listener,
    is_anonymous: false,
    cacsi: '3',
    tags: [],
    timestamp: nowInSeconds(),
    buy: wayOf(order),
    is_option: 0,
    comments: [],
    ...words,
  })
}

export const evaluationOf = (world: World, { order_id }: Order) =>
  world.evaluations.find((one) => one.order_id === order_id)

/** The latest first. */
export const evaluationsOf = (world: World, id: number) =>
  world.evaluations.filter(({ listener }) => listener === id).sort((a, b) => b.timestamp - a.timestamp || b.id - a.id)

/** An evaluation as it stands on a listener's page and beside their packages. */
export function asQuote(world: World, evaluation: Evaluation, me: Person | undefined) {
  // Anonymity is settled in asItem, so this only reshapes its result; reading the writer here
  // would bypass that.
  const { name, img, time, attitude, buy, ...shown } = asItem(world, evaluation, me)
  const cacsi = Number(evaluation.cacsi)
  return { ...shown, nickname: name, headimg: img, cacsi, create_time: time, create_time2: time, order_title: buy }
}

/** An evaluation as others read it. Who wrote an anonymous one leaves the service for nobody. */
function asItem(world: World, evaluation: Evaluation, me: Person | undefined) {
  const { id, by, listener, is_anonymous, cacsi, timestamp, content, buy, is_option, comments } = evaluation
  const writer = world.people[by]
  // The number given to hide comes from the evaluation, not from the writer: evaluation 12 gives
  // 900012. A visitor without me gets false for is_pop and reply_open; for the listener,
  // reply_open ends with the first reply.
  return {
    id,
    uid: is_anonymous ? hide(world, by, ANONYMOUS_ID + id) : by,
    type: is_anonymous ? 2 : 0,
    name: is_anonymous ? '' : writer.nickname,
    img: is_anonymous ? '' : writer.headimg,
    time: writeTime(timestamp),
    attitude: attitudes[cacsi] ?? '',
    buy,
    content,
    is_option,
    is_pop: me?.id === listener,
    reply_open: me?.id === listener && !comments.length,
    comments,
  }
}
