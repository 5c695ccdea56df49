import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'

export const Entry = shape({ id: 'id', headimg: 'text?', nickname: 'text', ranking: 'value', chat_button: 'flag' })
export type Entry = Shaped<typeof Entry>

export const Board = shape({
  date: 'text',
  list: [Entry],
  userData: {
    id: 'id?',
    headimg: 'text?',
    nickname: 'text?',
    /** 0: not on the board. */
    todayRank: 'count',
    trend: 'number',
    trend_number: 'count',
  },
})
export type Board = Shaped<typeof Board>

/** Boards with ranges are asked for one, the first to begin with. `rules` is where theirs stand among all. */
export const boards = [
  { name: '总排行榜', request: api.POSTTEACHERLEADERBOARD, rules: 'leaderboard' },
  { name: '新星榜单', request: api.POSTTEACHERNEWSTARLIST, rules: 'new_star_list', hasRanges: true },
  { name: '接单榜单', request: api.POSTTEACHERTAKEORDERLIST, rules: 'take_order_list', hasRanges: true },
] as const

export const ranges = [
  { text: '日榜', value: 'yesterday' },
  { text: '周榜', value: 'last_week' },
  { text: '月榜', value: 'last_month' },
] as const

const Rules = shape({ title: 'text', list: [{ name: 'text', sub: ['text'] }] })

export const Described = {
  leaderboard: Rules,
  new_star_list: Rules,
  take_order_list: Rules,
  poster: { qrcode: 'text?' },
} as const
