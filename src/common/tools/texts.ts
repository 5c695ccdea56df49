const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

const two = (value: number) => String(value).padStart(2, '0')

/** The time above a message and beside a conversation, from seconds since the epoch. Without a time it is now. */
export function gteChatTime(seconds?: number | string) {
  const moment = Number(seconds) ? new Date(Number(seconds) * 1000) : new Date()
  const clock = `${two(moment.getHours())}:${two(moment.getMinutes())}`
  const time = `${periodOf(moment.getHours())} ${clock}`

  if (moment >= midnight(0)) return time
  if (moment >= midnight(-1)) return `昨天 ${time}`
  if (moment >= midnight(-6)) return `${WEEKDAYS[moment.getDay()]} ${time}`
  return `${TimeRanges(moment.getTime())} ${clock}`
}

/** A date, from milliseconds. */
export function TimeRanges(ms: number | string) {
  const date = new Date(Number(ms))
  return `${date.getFullYear()}年${two(date.getMonth() + 1)}月${two(date.getDate())}日`
}

/** Emoji as numeric entities: the service keeps no characters beyond the basic plane. */
export const utf16toEntities = (text: string) =>
  text.replace(/[\u{10000}-\u{10FFFF}]/gu, (character) => `&#${character.codePointAt(0)};`)

function midnight(days: number) {
  const now = new Date()
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)
}

function periodOf(hour: number) {
  return ['凌晨', '上午', '下午', '晚上'][Math.floor(hour / 6)]
}
