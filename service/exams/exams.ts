/*
 * Holds the catalogue of psychological tests as fixed data, with the means to look one up and to
 * shape it for the app. Five of the six entries spread their questions and results in from the
 * questions module, and the sixth writes them out in place. The entries then get their picture
 * paths, and lookups and list rows both work on that finished list. The order inside questions and
 * results carries meaning, because answer ids, weights and the choice of a result are all worked
 * out from positions.
 */
import { bonds, mirror, sleep, stress, worries } from './questions'

/**
 * The cover path is built from the id, so a new category needs a picture with the matching number.
 */
export const categories = [
  { id: 1, name: '情绪压力' },
  { id: 2, name: '亲密关系' },
  { id: 3, name: '睡眠健康' },
  { id: 4, name: '认识自己' },
].map((category) => ({ ...category, cover: `/uploads/exam/category-${category.id}.png` }))

export interface Exam {
  /**
   * Part of every answer id: the first question of test 3 is 3 * 1000 + 0 + 1 = 3001, and its
   * options are 30010, 30011 and so on. That leaves room for ten options in a question before ids
   * run into those of the next one.
   */
  id: number
  /**
   * An id from categories; toEntry sends it as category_id.
   */
  category: number
  name: string
  /** Markup of the service. */
  introduction: string
  /** 0 free, 1 free for those who follow the official account, 2 paid. */
  type: 0 | 1 | 2
  /**
   * Above zero just for the entries of type 2.
   */
  price: number
  /**
   * A fixed starting figure. The list sorts by it when order_type is 2, and toCounted takes a
   * twentieth of it as the base of collect_count.
   */
  order_count: number
  questions: Question[]
  /** By how much the answers weigh, the lightest first. */
  results: Result[]
}

/** What is asked, and the options. Each one weighs more than the one before it. */
export type Question = [name: string, ...options: string[]]
/**
 * judge picks one by share. Test 6 has five questions weighing 0 to 3, so at most 15, and three
 * results: a weight of 7 gives floor(7 / 15 * 3) = 1, the second, while 15 gives 3 and is capped
 * at 2, the last.
 */
export type Result = [title: string, about: string, ...advice: string[]]

const entries: Exam[] = [
  {
    id: 1,
    category: 1,
    name: '压力自测：你最近绷得有多紧',
    introduction: '<p>十个问题，看看身体和情绪都在说什么。</p>',
    type: 0,
    price: 0,
    order_count: 18_204,
    ...stress,
  },
  {
    id: 2,
    category: 2,
    name: '依恋类型测试',
    introduction: '<p>你在亲密关系里，是<b>靠近</b>还是后退？</p>',
    type: 1,
    price: 0,
    order_count: 9_312,
    ...bonds,
  },
  {
    id: 3,
    category: 3,
    name: '睡眠质量评估',
    introduction: '<p>不是睡得久，就一定睡得好。</p>',
    type: 2,
    price: 9.9,
    order_count: 5_208,
    ...sleep,
  },
  {
    id: 4,
    category: 1,
    name: '焦虑自评：担心停不下来吗',
    introduction: '<p>分清合理的担心，和把你困住的焦虑。</p>',
    type: 0,
    price: 0,
    order_count: 12_846,
    ...worries,
  },
  {
    id: 5,
    category: 4,
    name: '自我接纳：你对自己够温柔吗',
    introduction: '<p>我们常常原谅别人，却忘了原谅自己。</p>',
    type: 2,
    price: 19.9,
    order_count: 3_671,
    ...mirror,
  },
  {
    id: 6,
    category: 2,
    name: '分手之后：你走出来了吗',
    introduction: '<p>告别没有标准时间。看看你走到了哪一步。</p>',
    type: 0,
    price: 0,
    order_count: 7_420,
    questions: [
      ['想起对方时，你的第一感觉是？', '平静，像想起一位旧友', '有一点酸', '心里一紧', '立刻想联系'],
      ['你还会去看对方的动态吗？', '不会了', '偶尔', '每周都看', '每天都看'],
      ['朋友约你出门，你会？', '高高兴兴地去', '去，但容易走神', '多半推掉', '谁也不想见'],
      ['你怎样看这段感情的结束？', '各自有各自的路', '遗憾，但能理解', '总觉得是我的错', '觉得还没有结束'],
      ['想到下一段感情，你？', '有一点期待', '顺其自然', '有些害怕', '不会再有了'],
    ],
    results: [
      ['你已经走出来了', '想起过去时你是平静的，心里有了新的位置。', '把这段经历教会你的写下来，留给以后的自己。'],
      [
        '你正在走出来',
        '难过还会来，但来得少了，走得也快了。这正是愈合的样子。',
        '先不看对方的动态，给自己两周清静。',
        '每天做一件只属于你的小事。',
      ],
      [
        '你还站在原地',
        '你还没有准备好告别，这不是软弱，只说明它对你很重要。',
        '难过的时候，找一个信得过的人说出来。',
        '如果两周以上吃不下、睡不着，请和专业的人聊一聊。',
      ],
    ],
  },
]

/**
 * Both picture fields carry the same path, made from the id.
 */
export const exams = entries.map((exam) => ({
  ...exam,
  cover: `/uploads/exam/${exam.id}.png`,
  cover_images: `/uploads/exam/${exam.id}.png`,
}))

/**
 * The id may come as text from a request. One that is missing or not a number matches no test, so
 * callers must handle undefined.
 */
export const findExam = (id: unknown) => exams.find((exam) => exam.id === Number(id))

/** What lists and the test's own page show: the questions come with an order. */
export const toEntry = ({ questions, results: _, category, ...exam }: (typeof exams)[number]) => ({
  ...exam,
  category_id: category,
  question_item_count: questions.length,
})
