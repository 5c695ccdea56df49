import { session } from '@/common/user/state'

/** Writes to the console while the session's switch for it is on: level 2 is a warning, 3 an error. */
export function outputConsole(level: number, ...values: unknown[]) {
  if (!session.isshow_console) return
  const write = level === 2 ? console.warn : level === 3 ? console.error : console.log
  write(...values)
}
