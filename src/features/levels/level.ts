import { type Shaped, shape } from '@/common/api/shape'

const Named = { name: 'text', icons: ['text!'] } as const

export const Standing = shape({
  level: { ...Named, start_integral: 'number', end_integral: 'number' },
  level_list: [{ ...Named, integral: 'value' }],
  teacher_integral: 'count',
  /** Markup. */
  rule_html: 'kept?',
})
export type Standing = Shaped<typeof Standing>

/** In per cent: the points against the level's end, which the highest one does not have. */
export const progressOf = (points: number, end?: number) =>
  end === undefined ? 0 : end ? Math.min(100, Math.round((points / end) * 100)) : 100
