import { type Shaped, shape } from '@/common/api/shape'

/** Minutes with one listener, sold in several units. */
export const PackageItem = shape({
  id: 'id',
  /** The listener. */
  uid: 'id?',
  /** The kind of order: 3 text, 4 voice, 10 video. */
  type: 'number',
  type_text: 'text',
  title: 'text',
  info: 'text',
  logo: 'text',
  /** Minutes in one unit. */
  time: 'count',
  /** The fewest units that are sold, and the step to the next number. */
  pc_num: 'count',
  /** Yuan for one unit. */
  tax_price: 'number!',
  origin_price: 'number',
  day: 'text',
  page_view: 'count',
  buyNumber: 'count',
  nickname: 'text',
  headimg: 'text',
  sort_id: 'id?',
  unit_price_des: 'text',
})
export type PackageItem = Shaped<typeof PackageItem>

export const PackageDetails = shape({
  item: PackageItem,
  typename: [{ title: 'text' }],
  /** The person has collected it. */
  goodcol: 'flag',
  is_support_order: { isSupportOrder: 'flag' },
  isSupportChat: { isVerify: 'flag' },
})
export type PackageDetails = Shaped<typeof PackageDetails>

export const Review = shape({
  /** 2: anonymous. */
  type: 'number',
  headimg: 'text',
  nickname: 'text',
  /** 1 dissatisfied, 2 so-so, 3 satisfied. */
  cacsi: 'number',
  create_time: 'text',
  order_title: 'text',
  content: 'kept',
})
export type Review = Shaped<typeof Review>

/** How a listener has done so far. */
export const Figures = shape({ help: 'value', rate: 'value', allp: 'count', evaluateList: [Review] })
export type Figures = Shaped<typeof Figures>

export const Recommended = shape({ id: 'id', title: 'text', nickname: 'text', headimg: 'text' })
export type Recommended = Shaped<typeof Recommended>

/** A package in the store. */
export const PackageCard = shape({
  id: 'id',
  logo: 'text?',
  title: 'text',
  page_view: 'count',
  buynums: 'count',
  price: 'value',
  origin_price: 'value',
  time: 'value',
  type_text: 'text',
})
export type PackageCard = Shaped<typeof PackageCard>

export const PackageGroup = shape({ cateName: 'text', goodsList: [PackageCard] })
export type PackageGroup = Shaped<typeof PackageGroup>

/** What a search has found. */
export const PackageHit = shape({
  id: 'id',
  logo: 'text',
  title: 'text',
  headimg: 'text',
  nickname: 'text',
  position: 'text',
  sortname: 'text',
  price: 'value',
})
export type PackageHit = Shaped<typeof PackageHit>
