import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { FeeOrder } from './useFee'

const Conditions = shape({
  condition: [{ text: 'text' }],
  product: { price: 'value' },
  /** Whether the person may apply, and if not, why. */
  result: { status: 'flag', toast: 'text?' },
})
const Standing = shape({ status: 'number' })

/** What a listener and a counsellor can become. */
export const excellent = {
  name: '优秀倾听师',
  item: '认证成为优秀倾听师',
  readConditions: () => api.GETEXCELLENTAPPLYCONFIG({ identity: 1 }, Conditions),
  readStanding: () => api.GETEXCELLENTAPPLYISAPPLY({ identity: 1 }, Standing),
  createOrder: () => api.GETEXCELLENTTEACHERCREATE({ identity: 1 }, FeeOrder),
}

export const supervisor: Certification = {
  name: '督导师',
  item: '认证督导师',
  readConditions: () => api.GETSUPERVISIONCOOFIG({}, Conditions),
  readStanding: () => api.GETSUPERVISIONISAPPLY({}, Standing),
  createOrder: () => api.GETSUPERVISIONCREATE({ identity: 2 }, FeeOrder),
}

export type Certification = typeof excellent
