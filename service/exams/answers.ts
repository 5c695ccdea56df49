import type { exams } from './exams'

type Exam = (typeof exams)[number]

export interface Answer {
  question_item_id: number
  question_item_option_id: number
}

const itemId = (exam: Exam, place: number) => exam.id * 1000 + place + 1
const optionId = (exam: Exam, place: number, option: number) => itemId(exam, place) * 10 + option

export const listItems = (exam: Exam) =>
  exam.questions.map(([name, ...options], place) => ({
    id: itemId(exam, place),
    name,
    option: options.map((name, option) => ({ id: optionId(exam, place, option), name })),
  }))

/** One for each question, in their order; what does not belong to the test is left out. */
export function readAnswers(exam: Exam, sent: unknown): Answer[] {
  const given = Array.isArray(sent) ? sent : []
  return listItems(exam).flatMap(({ id, option }) => {
    const answer = given.findLast((one) => Number(one?.question_item_id) === id)
    const chosen = option.find((one) => one.id === Number(answer?.question_item_option_id))
    return chosen ? { question_item_id: id, question_item_option_id: chosen.id } : []
  })
}

const choiceOf = (exam: Exam, place: number, answers: Answer[]) => {
  const answer = answers.find(({ question_item_id }) => question_item_id === itemId(exam, place))
  return answer && answer.question_item_option_id - optionId(exam, place, 0)
}

/** The options that are marked, up to the question where the person goes on: the first one without an answer. */
export function marksOf(exam: Exam, answers: Answer[]): number[] {
  if (!answers.length) return []
  const choices = exam.questions.map((_, place) => choiceOf(exam, place, answers))
  const next = choices.indexOf(undefined)
  return choices.slice(0, next < 0 ? undefined : next + 1).map((choice) => choice ?? 0)
}

/** What the answers say, as the service's editors have written it. Its markup is sent with entities. */
export function judge(exam: Exam, answers: Answer[]): string {
  const most = exam.questions.reduce((sum, [, ...options]) => sum + options.length - 1, 0)
  const weight = exam.questions.reduce((sum, _, place) => sum + (choiceOf(exam, place, answers) ?? 0), 0)
  const share = weight / most
  const [title, about, ...advice] =
    exam.results[Math.min(exam.results.length - 1, Math.floor(share * exam.results.length))]
  const tips = advice.map((tip) => `<li>${tip}</li>`).join('')
  return `<h2>${title}</h2><p>${about}</p><h3>可以试试</h3><ul>${tips}</ul>`
    .replace(/&/g, '&amp;')
    .replace(/</g, '&lt;')
    .replace(/>/g, '&gt;')
}
