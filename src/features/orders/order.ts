import { type Shaped, shape } from '@/common/api/shape'

/** As the service counts them. Other numbers are only named, by `status_text`. */
export const OrderStatus = {
  Closed: 0,
  Unpaid: 1,
  InService: 2,
  Completed: 4,
  Evaluated: 5,
  Refunding: 7,
} as const

/** What somebody may do about an order, as the service decides. */
const Buttons = shape({
  cancel: 'flag',
  payment: 'flag',
  contact_him: 'flag',
  delete: 'flag',
  applyRefund: 'flag',
  refundDetails: 'flag',
  complete: 'flag',
  applyComplete: 'flag',
  evaluate: 'flag',
  reopen_order: 'flag',
})

/** A listener's service, as its card shows it. */
const ServiceOrder = shape({
  order_id: 'text!',
  /** The buyer, and who helps them. */
  user_id: 'id',
  from_id: 'id',
  /** Sent back as they came. */
  uid: 'value',
  fid: 'value',
  mark_id: 'value',
  service_id: 'value',
  create_date: 'text',
  end_type_text: 'text',
  status_code: 'number',
  status_text: 'text',
  headimg: 'text',
  nickname: 'text',
  buy_time: 'text',
  pay_price_pre_text: 'text',
  pay_price_text: 'text',
  /** How long it can still be paid. */
  pay_end_time_ms: 'count',
  is_evaluate: 'flag',
  bottom_left_tip: 'text',
  validity_day_text: 'text',
  button: Buttons,
  cate: 'text',
  end_type: 'number',
  order_category: 'number',
  money: 'value',
  coupon_price: 'count',
})

/** Anything else that can be bought. */
const OtherOrder = shape({
  create_date: 'text',
  type_text: 'text',
  status_text: 'text',
  product_name: 'text',
  pay_price_pre_text: 'text',
  pay_price_text: 'text',
  button: { delete: 'flag' },
})

export const Entry = shape({
  /** The kind of order, and with it the member that holds it. */
  type: 'number',
  order_id: 'text!',
  /** Above 0 when a listener has bought it. */
  user_identity_id: 'count',
  order_data: ServiceOrder,
  exam_order: OtherOrder,
  teacher_train: OtherOrder,
  teacher_order: OtherOrder,
  rec_logo: OtherOrder,
  teacher_proof: OtherOrder,
  course_order: OtherOrder,
  promotion_order: OtherOrder,
})

/** By kind, also in an order's details. Kinds that are missing here are for newer versions of the app. */
export const kinds: Partial<
  Record<number, Exclude<keyof Shaped<typeof Entry>, 'type' | 'order_id' | 'user_identity_id'>>
> = {
  1: 'order_data',
  2: 'exam_order',
  3: 'teacher_train',
  4: 'teacher_order',
  5: 'rec_logo',
  6: 'teacher_proof',
  7: 'course_order',
  8: 'promotion_order',
}
export const SERVICE = 1

export type OtherOrder = Shaped<typeof OtherOrder>
export type ServiceOrder = Shaped<typeof ServiceOrder> & {
  button: Shaped<typeof Buttons>
  /** Until then it can be paid, in milliseconds since 1970. */
  paysUntil: number
}

/** An order in a list. Either `service` or `other` is there; with neither the app is too old for this kind. */
export interface OrderCard {
  order_id: string
  kind: number
  isBoughtByListener: boolean
  service?: ServiceOrder
  other?: OtherOrder
}

/** Deposits for packages of calls come with the listener's services, but are not shown among them. */
const DEPOSIT = 'THTC'

/** The entries as cards. Time runs from the moment they came. */
export function toCards(entries: Shaped<typeof Entry>[]): OrderCard[] {
  const now = Date.now()
  return entries
    .filter(({ type, order_data }) => type !== SERVICE || order_data?.cate !== DEPOSIT)
    .map((entry) => {
      const { order_id, type: kind = 0, user_identity_id, order_data } = entry
      const member = kinds[kind]
      const shared = { order_id, kind, isBoughtByListener: user_identity_id > 0 }
      if (member !== 'order_data') return { ...shared, other: member && entry[member] }
      const { button = {}, pay_end_time_ms } = order_data ?? { pay_end_time_ms: 0 }
      return { ...shared, service: order_data && { ...order_data, button, paysUntil: now + pay_end_time_ms } }
    })
}

export const canBePaid = ({ status_code, pay_end_time_ms }: ServiceOrder) =>
  status_code === OrderStatus.Unpaid && pay_end_time_ms > 0

export const isPaid = ({ status_code = OrderStatus.Unpaid }: ServiceOrder) =>
  status_code !== OrderStatus.Unpaid && status_code !== OrderStatus.Closed

/** Who looks at the order. */
export interface Viewer {
  id?: number
  identity_id?: number
}

/** The other one of buyer and listener, whoever looks at the order. */
export const partnerIn = ({ user_id, from_id }: Pick<ServiceOrder, 'user_id' | 'from_id'>, { id }: Viewer) =>
  user_id === id ? from_id : user_id

/** The partner's page. `auth` 1 shows it as a listener's. */
export function profileOf({ service, isBoughtByListener }: OrderCard, viewer: Viewer) {
  if (!service) return
  const id = partnerIn(service, viewer)
  return { id, auth: id === service.from_id || isBoughtByListener ? 1 : 0 }
}
