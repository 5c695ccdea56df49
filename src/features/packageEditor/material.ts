import { type Shaped, shape } from '@/common/api/shape'
import type { PackageMaterial } from '@/common/api/teacher'

/** What a listener has written about a package, as the service keeps it. */
export const Material = shape({
  g_logo: 'text',
  g_title: 'text',
  g_info: 'text',
  g_time: 'value',
  g_num: 'value',
  g_price: 'value',
  sort_id: 'value',
  /** The name of its category. */
  s_title: 'text',
  type: 'number',
  // Of an entry in its history
  goods_id: 'id?',
  /** 0 waits for its review, 2 was refused. */
  status: 'number',
  wtgreason: 'text',
})
export type Material = Shaped<typeof Material>

export const VOICE = 4
export const VIDEO = 10

type Amount = number | string

/** As the form holds it. */
export const blank = {
  logo: '',
  title: '',
  info: '',
  /** Minutes in one unit. */
  time: '' as Amount,
  /** The fewest units that are sold. */
  num: '' as Amount,
  price: '' as Amount,
  sort_id: '' as Amount,
  type: VOICE,
}
export type Fields = typeof blank

export const toFields = (material: Material): Fields => ({
  logo: material.g_logo,
  title: material.g_title,
  info: material.g_info,
  time: material.g_time ?? '',
  num: material.g_num ?? '',
  price: material.g_price ?? '',
  sort_id: material.sort_id ?? '',
  type: material.type ?? VOICE,
})

export const toMaterial = ({ logo, title, info, time, num, price, sort_id, type }: Fields): PackageMaterial => ({
  ...{ logo, title, info, time, num, price, sort_id },
  pc_num: num,
  type,
})
