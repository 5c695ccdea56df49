/*
 * Takes a person through a test: an order is created or found again, paid for where that is
 * needed, filled with answers and finally judged. The answers stand in `examOrders`, the payment
 * in `orders`, both under the same `order_sn`; whether an order is unpaid, paid or closed is
 * worked out from the two at each request and not stored here. Handlers for one order go through
 * `onOrder`, which finds it with its exam and checks whose it is.
 */
import { cut } from '../engine/lists'
import { done, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { createOrder, isPayable } from '../orders/order'
import type { Goods } from '../prices/goods'
import { type Answer, judge, listItems, marksOf, readAnswers } from './answers'
import { type Exam, findExam, toEntry } from './exams'

declare module '../engine/world' {
  interface World {
    /** Whoever takes a test has an order for it, also where nothing is to be paid. */
    examOrders: Record<string, ExamOrder>
  }
}

interface ExamOrder {
  order_sn: string
  by: number
  exam: number
  answers: Answer[]
  is_complete: 0 | 1
  created_at: number
}

/** From the order for a test to what it says. */
export const answering: Required<Pick<Subject, 'paths' | 'tables'>> = {
  paths: {
    'exam/Order/create': signedIn(({ fields, me, world }) => {
      const exam = findExam(fields.question_id)
      if (!exam) return refuse('测试已下架')
      // A person completes each exam once. Until then the latest order that is not closed is used
      // again, so asking twice makes no second one; a closed order is passed over and a new one
      // made.
      const own = ordersOf(world, me).filter((order) => order.exam === exam.id)
      if (own.some(({ is_complete }) => is_complete)) return refuse('您已完成该测试，报告在“我的测试”中')
      const order = own.find((one) => !isClosed(world, one)) ?? create(world, me, exam)
      // Here only 1 matters, for unpaid: both paid (2) and free (0) are sent as 0.
      return done({ order_sn: order.order_sn, pay_status: payStatus(world, order) === 1 ? 1 : 0 })
    }),
    'exam/Order/read': onOrder(({ world }, order, exam) =>
      done({
        order_sn: order.order_sn,
        pay_status: String(payStatus(world, order)),
        is_complete: order.is_complete,
        result: { content: order.is_complete ? judge(exam, order.answers) : '' },
        question: toEntry(exam),
      }),
    ),
    'exam/QuestionItem/getList': onOrder(({ world }, order, exam) => {
      if (payStatus(world, order) === 1) return refuse('请先完成支付')
      return done({ list: listItems(exam), options: order.answers, option_array: marksOf(exam, order.answers) })
    }),
    'exam/Order/saveOption': onOrder(({ fields, world }, order, exam) => {
      if (payStatus(world, order) === 1) return refuse('请先完成支付')
      // What has been judged stays.
      if (order.is_complete) return done()
      const answers = readAnswers(exam, fields.option)
      // Type 0 hands the answers in, and then none may be missing. Any other type keeps them as a
      // draft, however few they are, and the order stays open.
      const isSubmitted = Number(fields.type) === 0
      if (isSubmitted && answers.length < exam.questions.length) return refuse('还有题目没有作答')
      order.answers = answers
      order.is_complete = isSubmitted ? 1 : 0
      return done()
    }),
    'exam/Order/getPageList': signedIn(({ fields, me, world }) => {
      // Filtered before `cut`, so that pages and `count` refer to the chosen tab alone.
      const found = ordersOf(world, me).filter(
        (order) => !isClosed(world, order) && tabOf(world, order) === Number(fields.tab),
      )
      const list = cut(found, fields).flatMap((order) => {
        const { order_sn, is_complete } = order
        const exam = findExam(order.exam)
        return exam ? { order_sn, is_complete, pay_status: payStatus(world, order), question: toEntry(exam) } : []
      })
      return done({ list, count: found.length })
    }),
  },
  tables: () => ({ examOrders: {} }),
}

/** The latest first. */
const ordersOf = (world: World, me: Person) =>
  Object.values(world.examOrders)
    .filter(({ by }) => by === me.id)
    .sort((a, b) => b.created_at - a.created_at)

function create(world: World, me: Person, exam: Exam) {
  // Type 2 gets an order in `orders` as well and shares its number. The others get a number of
  // their own, made of E, the time in milliseconds and the exam's id; with nothing under it in
  // `orders`, they count as free.
  const order_sn = exam.type === 2 ? createOrder(world, me, asGoods(exam), bought).order_id : `E${Date.now()}${exam.id}`
  const order: ExamOrder = {
    order_sn,
    by: me.id,
    exam: exam.id,
    answers: [],
    is_complete: 0,
    created_at: nowInSeconds(),
  }
  world.examOrders[order_sn] = order
  return order
}

const bought = { count: 1, coupon_id: 0, kind: 2 } as const

/**
 * An exam in the shape that `createOrder` takes: exam 3 becomes goods 9503, with its price also as
 * `own`.
 */
const asGoods = ({ id, name, price }: Exam): Goods => ({
  ...{ id: 9500 + id, uid: 0, way: 'text', minutes: 0, days: 365, least: 0 },
  ...{ name, price, own: price },
})

/** 0 nothing is to be paid, 1 unpaid, 2 paid. */
function payStatus({ orders }: World, { order_sn }: ExamOrder) {
  const order = orders[order_sn]
  if (!order) return 0
  // The numbers differ from those of `orders`: a 1 there, which means paid, becomes 2 here, and
  // anything else becomes 1.
  return order.pay_status === 1 ? 2 : 1
}

/** Nobody has paid in time. */
const isClosed = ({ orders }: World, { order_sn }: ExamOrder) => {
  const order = orders[order_sn]
  // A free test has no entry in `orders` and so never closes; neither does one that is paid.
  return order !== undefined && order.pay_status !== 1 && !isPayable(order)
}

/** As the app counts them: 1 to be answered, 2 answered, 3 to be paid. */
function tabOf(world: World, order: ExamOrder) {
  // Asked first, since an unpaid order is not complete either and would otherwise land in tab 1.
  if (payStatus(world, order) === 1) return 3
  return order.is_complete ? 2 : 1
}

type Handler = (
  call: Signed,
  order: ExamOrder,
  exam: NonNullable<ReturnType<typeof findExam>>,
) => ReturnType<typeof refuse>

function onOrder(handler: Handler) {
  return signedIn((call) => {
    const sn = String(call.fields.order_sn)
    // The number comes from the request; `hasOwn` keeps a name such as `constructor` from finding
    // something inherited.
    const order = Object.hasOwn(call.world.examOrders, sn) ? call.world.examOrders[sn] : undefined
    const exam = findExam(order?.exam)
    // Somebody else's order is answered just like one that does not exist.
    return order && exam && order.by === call.me.id ? handler(call, order, exam) : refuse('订单不存在')
  })
}
