export interface Notice {
  id: number
  to: number
  kind: 'system' | 'order' | 'helpMsg'
  title: string
  text: string
  /** Seconds since 1970. */
  timestamp: number
  message_type: number
  is_read: 0 | 1
}

/** Somebody looked at a profile. */
export interface Visit {
  to: number
  fans_id: number
  create_timestamp: number
  /** 1 once the visited person has seen it. */
  status: 0 | 1
}

const DAY_S = 86_400
const now = () => Math.floor(Date.now() / 1000)

/** Read already: only conversations wait in a fresh world. */
export const notices = (): Notice[] =>
  [15, 1001, 16, 27, 2001, 2002, 28, 29, 30, 32].map((to, at) => ({
    id: at + 1,
    to,
    kind: 'system',
    title: '欢迎来到Velqa',
    text:
      to < 27 || to === 1001
        ? '这里有人听你说。任何时候，都可以从一句“你好”开始。'
        : '感谢你愿意倾听。接单前记得先照顾好自己。',
    timestamp: now() - 9 * DAY_S,
    message_type: 1,
    is_read: 1,
  }))

export const visits = (): Visit[] => [
  { to: 27, fans_id: 1004, create_timestamp: now() - 2 * DAY_S, status: 1 },
  { to: 27, fans_id: 1007, create_timestamp: now() - 3 * DAY_S, status: 1 },
  { to: 15, fans_id: 2014, create_timestamp: now() - 4 * DAY_S, status: 1 },
]
