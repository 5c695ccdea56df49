/*
 * Answers the app's requests about psychological tests: banners, categories, the searchable list,
 * a test's own page, keeping a test, and what people say about it. The paths for taking a test are
 * spread in from answering, and so are its tables, next to the evaluations kept here. Evaluations
 * live in the world in the order they were added; add is the one way in, and evaluationsOf turns
 * them round for reading. List rows and the detail page both go through toCounted, so their counts
 * agree.
 */
import { enlist, pageOf } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { listenersOf } from '../listeners/listener'
import { answering } from './answering'
import { exams as all, categories, findExam, toEntry } from './exams'
import { serveOfficialAccount } from './officialAccount'

/**
 * Merges the table into the shared World type; tables below has to supply it, or add and
 * evaluationsOf would meet undefined.
 */
declare module '../engine/world' {
  interface World {
    examEvaluations: Evaluation[]
  }
}

interface Evaluation {
  id: number
  /**
   * The id of a test, not of a single question in it; the app's fields use the same name.
   */
  question_id: number
  uid: number
  /** 0 text, 1 voice. */
  type: 0 | 1
  /**
   * The text itself or, for a voice, what isKept recognises as a recording.
   */
  content: string
  /** Seconds, of a voice. */
  duration: number | ''
  /**
   * In seconds. toShown replaces it with the written create_time, so the number itself isn't sent.
   */
  created_at: number
}

/** Psychological tests. */
export const exams: Subject = {
  paths: {
    ...answering.paths,
    'exam/Banner/getList': () =>
      done([
        { id: 1901, image: '/uploads/banner/三分钟看看你的压力.png', url_xcx: 'module_home/exam/details?id=1' },
        { id: 1902, image: '/uploads/banner/今晚睡个好觉.png', url_xcx: 'module_home/exam/details?id=3' },
      ]),
    'exam/Category/getList': () => done(categories),
    'exam/Question/getPageList': ({ fields, world }) => {
      // An empty word is contained in every name, so a request without a keyword filters nothing.
      const word = String(fields.keyword ?? '').trim()
      // Missing, zero and unreadable ids all become 0, which stands for every category.
      const category = Number(fields.category_id) || 0
      // filter makes a new array, which matters because the sorts below work in place and would
      // otherwise reorder the shared catalogue. An order_type without an entry in kinds, such as
      // 2, lets each test pass.
      const found = all
        .filter((exam) => (!category || exam.category === category) && exam.name.includes(word))
        .filter(({ type }) => kinds[Number(fields.order_type)]?.(type) ?? true)
      if (Number(fields.order_type) === 2) found.sort((a, b) => b.order_count - a.order_count)
      // Comes after the sort by order_count, so a request with both ends up shuffled.
      if (Number(fields.is_random)) found.sort(() => Math.random() - 0.5)
      return done(pageOf(found, fields, (exam) => toCounted(world, exam)))
    },
    'exam/Question/read': ({ fields, me, world }) => {
      const exam = findExam(fields.id)
      if (!exam) return refuse('测试已下架')
      // A visitor who isn't signed in has no me and gets 0.
      return done({ ...toCounted(world, exam), is_collect: me?.keptExams?.includes(exam.id) ? 1 : 0 })
    },
    'exam/Collect/create': signedIn(({ fields, me }) => {
      // Stored as a number because is_collect and collect_count look it up with includes, which
      // doesn't match "3" with 3.
      me.keptExams = enlist(me.keptExams, Number(fields.question_id), Number(fields.type))
      return done()
    }),

    'exam/Evaluate/getPageList': ({ fields, world }) =>
      done(pageOf(evaluationsOf(world, Number(fields.question_id)), fields, (one) => toShown(world, one))),
    'exam/Evaluate/create': signedIn(({ fields, isKept, me, world }) => {
      const exam = findExam(fields.question_id)
      const isVoice = Number(fields.type) === 1
      // Trimmed before the check, so a text of nothing but spaces is refused as empty.
      const content = keepText(fields.content).trim()
      if (!exam || !content) return refuse('请输入内容')
      // Only a voice has to point to something the service still keeps; for text the content is
      // the message itself.
      if (isVoice && !isKept(content)) return refuse('录音已失效，请重新录制')
      add(world, {
        question_id: exam.id,
        uid: me.id,
        type: isVoice ? 1 : 0,
        content,
        duration: isVoice ? Number(fields.duration) : '',
      })
      return done()
    }),

    'teacher/Teacher/beginListV3': ({ world }) =>
      done(
        listenersOf(world)
          .slice(0, 4)
          .map(({ id, nickname, headimg, listener }) => ({
            id,
            name: nickname,
            picture: headimg,
            sex: listener.sex,
            age: listener.age,
            voice: listener.voice,
            position: listener.titles[0] ?? '',
            constellation: '',
            is_auth: 1,
            tags: listener.labels.slice(0, 2).map((name) => ({ name })),
            labels: listener.subjects.slice(0, 3).map((topiclabel) => ({ topiclabel })),
          })),
      ),
  },
  sites: { 'official-account': serveOfficialAccount },
  tables: () => ({ ...answering.tables(), examEvaluations: [] }),
  // Goes through add like a real evaluation, but brings its own created_at, counted back from now,
  // so the samples keep their age whenever the world is set up.
  cast(world) {
    for (const [question_id, uid, content, days] of said)
      add(world, { question_id, uid, type: 0, content, duration: '', created_at: nowInSeconds() - days * DAY_S })
  },
}

/** What lists are narrowed to, by `order_type`. */
const kinds: Record<number, (type: number) => boolean> = { 3: (type) => type === 2, 4: (type) => type !== 2 }

/**
 * Within each test the oldest comes first (20, 9, then 3 days), because evaluationsOf reverses the
 * order of adding and doesn't look at the times.
 */
const said: [exam: number, uid: number, content: string, days: number][] = [
  [1, 1003, '题目不长，但每一题都像在问我。', 20],
  [1, 1002, '测完才发现自己已经很久没有放松过了。今天早点下班。', 9],
  [1, 1001, '结果写得很温柔，没有吓唬人。', 3],
  [3, 1002, '照着建议把手机放到客厅，第三天就睡得好多了。', 6],
  [3, 1001, '比我想的要准，尤其是周末补觉那一条。', 2],
]

/**
 * The id follows from the table's length: the five samples get 6001 to 6005 and the next one 6006.
 * This stays unique only while nothing is removed from the table. The spread comes last, so a
 * created_at that is passed in wins over the present time.
 */
function add(world: World, evaluation: Omit<Evaluation, 'id' | 'created_at'> & { created_at?: number }) {
  const id = 6001 + world.examEvaluations.length
  world.examEvaluations.push({ id, created_at: nowInSeconds(), ...evaluation })
}

/** The latest first. */
const evaluationsOf = ({ examEvaluations }: World, exam: number) =>
  examEvaluations.filter(({ question_id }) => question_id === exam).reverse()

/**
 * The writer is looked up at reading time, so a changed nickname or picture shows on old
 * evaluations too. The uid must belong to somebody in people, or taking the fields apart throws.
 */
function toShown({ people }: World, { created_at, ...evaluation }: Evaluation) {
  const { headimg, nickname, online_state } = people[evaluation.uid] as Person
  return {
    ...evaluation,
    create_time: writeTime(created_at),
    user: { headimg, nickname, sock_online: online_state },
  }
}

/**
 * Adds the people who really keep the test to a base from order_count: test 1 has round(18204 /
 * 20) = 910, so one keeper makes 911. The evaluations are counted without such a base.
 */
function toCounted(world: World, exam: (typeof all)[number]) {
  const kept = Object.values(world.people).filter(({ keptExams }) => keptExams?.includes(exam.id))
  return {
    ...toEntry(exam),
    evaluate_count: evaluationsOf(world, exam.id).length,
    collect_count: Math.round(exam.order_count / 20) + kept.length,
  }
}
