const DAY_MS = 86_400_000
const WEEKDAYS = '日一二三四五六'

const two = (value: number) => String(value).padStart(2, '0')
const clock = (moment: Date) => `${two(moment.getHours())}:${two(moment.getMinutes())}`
/** From seconds since the epoch. Without a time it is now. */
const momentOf = (seconds?: number | string) => (Number(seconds) ? new Date(Number(seconds) * 1000) : new Date())

/** The time above a message in a chat. */
export function gteChatTime(seconds?: number | string) {
  const moment = momentOf(seconds)
  const time = `${periodOf(moment.getHours())} ${clock(moment)}`

  const age = daysAgo(moment)
  if (age < 1) return time
  if (age < 2) return `昨天 ${time}`
  if (age < 7) return `周${WEEKDAYS[moment.getDay()]} ${time}`
  return `${TimeRanges(moment.getTime())} ${clock(moment)}`
}

/** When something in a list happened: beside a conversation, a notice, a visitor. A date in words stays as it is. */
export function get_time(seconds?: number | string) {
  if (Number.isNaN(Number(seconds ?? 0))) return String(seconds)
  const moment = momentOf(seconds)
  const age = daysAgo(moment)
  if (age < 1) return clock(moment)
  if (age < 2) return '昨天'
  if (age < 7) return `星期${WEEKDAYS[moment.getDay()]}`
  return `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}`
}

/** A date, from milliseconds. */
export function TimeRanges(ms: number | string) {
  const date = new Date(Number(ms))
  return `${date.getFullYear()}年${two(date.getMonth() + 1)}月${two(date.getDate())}日`
}

/** How long a sound is, or where in it one is. Minutes count on after an hour. */
export const formatDuration = (seconds: number) => `${two(Math.floor(seconds / 60))}:${two(Math.floor(seconds % 60))}`

/** Midnights since then; 0 for today, and for a clock that runs ahead. */
function daysAgo(moment: Date) {
  const midnight = new Date().setHours(0, 0, 0, 0)
  return Math.max(0, Math.ceil((midnight - moment.getTime()) / DAY_MS))
}

function periodOf(hour: number) {
  return ['凌晨', '上午', '下午', '晚上'][Math.floor(hour / 6)]
}
