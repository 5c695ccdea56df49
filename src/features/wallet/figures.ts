import { shape } from '@/common/api/shape'

/** How a listener's day or month goes: income and orders, each with the rank among all listeners. */
export const Figures = shape({ money: 'value', money_rank: 'value', num: 'value', count_rank: 'value' })
