import { type Shaped, shape } from '@/common/api/shape'

/** A package that the service offers to all listeners, with this one's price. */
export const FixedPackage = shape({
  id: 'id',
  title: 'kept',
  price: 'value',
  /** With the service's fee. */
  tax_price: 'value',
  /** 0 waits for its review, 2 was refused. */
  status: 'number',
  is_define: 'number',
  type: 'text?',
  time: 'value',
})
export type FixedPackage = Shaped<typeof FixedPackage>

/** Which of them are on sale, and whether a deposit can be refunded. */
export const Purpose = shape({ status: { call: 'flag', text: 'flag', video: 'flag' }, refundstatus: 'flag' })
