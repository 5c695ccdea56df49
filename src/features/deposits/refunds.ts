import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'

const Refund = shape({
  backprojectname: 'text',
  money: 'text',
  createtime: 'text',
  statusname: 'text',
  /** 2: shown in red. */
  status: 'number',
})
export type Refund = Shaped<typeof Refund>

/** All applications for deposits. */
export const readRefunds = () => api.POSTLISTENERSETUPLISTTK({}, [Refund])
