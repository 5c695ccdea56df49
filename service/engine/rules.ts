import { isDeepStrictEqual } from 'node:util'

/** What a test or a person at the controls wants a request to be answered with. */
export interface Rule {
  /** The end of the path is enough; empty stands for every path without a rule of its own. */
  path: string
  /** Fields that the request must hold. */
  when?: Record<string, unknown>
  code?: number
  msg?: string
  data?: unknown
  /** Laid over the service's own data. */
  merge?: unknown
  status?: number
  delay?: number
  never?: boolean
  cut?: boolean
  /** What is not answered is carried out all the same. */
  acts?: boolean
  /** 0 for always. */
  times?: number
}

export class Rules {
  private live: { rule: Rule; left: number }[] = []

  add(rule: Rule) {
    const times = rule.times ?? 1
    this.live.push({ rule, left: times === 0 ? Number.POSITIVE_INFINITY : times })
  }

  clear(path?: string) {
    this.live = path === undefined ? [] : this.live.filter(({ rule }) => !isSamePath(rule.path, path))
  }

  /** The rule for this request, if there is one; it has been used once more then. */
  take(path: string, fields: Record<string, unknown>): Rule | undefined {
    const fitting = this.live.filter(({ rule }) => path.endsWith(rule.path) && holds(fields, rule.when))
    const used = fitting.find(({ rule }) => rule.path) ?? fitting[0]
    if (!used) return
    used.left--
    this.live = this.live.filter(({ left }) => left > 0)
    return used.rule
  }
}

const isSamePath = (one: string, other: string) =>
  one === other || (one !== '' && other !== '' && (one.endsWith(other) || other.endsWith(one)))

/** The app sends the same number now as a number, now as a text. */
function holds(fields: Record<string, unknown>, when: Record<string, unknown> = {}): boolean {
  return Object.entries(when).every(([name, value]) =>
    typeof value === 'object' ? isDeepStrictEqual(fields[name], value) : String(fields[name]) === String(value),
  )
}
