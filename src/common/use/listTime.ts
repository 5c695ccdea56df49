const DAY_MS = 86_400_000
const WEEKDAYS = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

const two = (value: number) => String(value).padStart(2, '0')

/** When something in a list happened, from seconds since the epoch. Without a time it is now. */
export function get_time(seconds?: number | string) {
  const moment = Number(seconds) ? new Date(Number(seconds) * 1000) : new Date()
  const midnight = new Date().setHours(0, 0, 0, 0)

  if (moment.getTime() >= midnight) return `${two(moment.getHours())}:${two(moment.getMinutes())}`
  if (moment.getTime() >= midnight - DAY_MS) return '昨天'
  if (moment.getTime() >= midnight - 6 * DAY_MS) return WEEKDAYS[moment.getDay()]
  return `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}`
}
