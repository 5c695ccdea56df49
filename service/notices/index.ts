import { done, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    notices: Notice[]
  }
}

interface Notice {
  id: number
  to: number
  kind: NoticeKind
  title: string
  text: string
  /** Seconds since 1970. */
  timestamp: number
  message_type: number
  is_read: 0 | 1
}

export const noticeKinds = ['system', 'order', 'helpMsg'] as const
type NoticeKind = (typeof noticeKinds)[number]

/** What the service has to say to people. */
export const notices: Subject = {
  paths: {
    'mes/Message/getLastMsg': signedIn(({ me, world }) => {
      const last = (kind: NoticeKind) => {
        const list = noticesOf(world, me).filter((notice) => notice.kind === kind)
        return { info: list.at(-1) ?? {}, noReadCount: list.filter(({ is_read }) => !is_read).length }
      }
      return done({ systemMsg: last('system'), orderMsg: last('order'), helpMsg: last('helpMsg') })
    }),
  },
  tables: () => ({ notices: [] }),
  // Read already: only conversations wait in a fresh world.
  cast({ notices }) {
    for (const to of [15, 1001, 16, 27, 2001, 2002, 28, 29, 30, 32]) {
      notices.push({
        id: notices.length + 1,
        to,
        kind: 'system',
        title: '欢迎来到Velqa',
        text:
          to < 27 || to === 1001
            ? '这里有人听你说。任何时候，都可以从一句“你好”开始。'
            : '感谢你愿意倾听。接单前记得先照顾好自己。',
        timestamp: nowInSeconds() - 9 * DAY_S,
        message_type: 1,
        is_read: 1,
      })
    }
  },
}

export const noticesOf = (world: World, me: Person) => world.notices.filter(({ to }) => to === me.id)

export function deleteNotices(world: World, me: Person, kinds: NoticeKind[]) {
  world.notices = world.notices.filter(({ to, kind }) => to !== me.id || !kinds.includes(kind))
}
