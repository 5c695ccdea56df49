import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { storage } from '@/platform/storage'

/** What the details of a service tell its card. */
const Summary = shape({
  order_id: 'text!',
  status_code: 'number',
  status_text: 'text',
  bottom_left_tip: 'text',
  validity_day_text: 'text',
  end_type_name: 'text',
  create_time: 'text',
  pay_price: 'text',
  user_nickname: 'text',
  user_number: 'text',
  /** Minutes. */
  chat_time: 'count',
})
export type Summary = Shaped<typeof Summary>

export const sourceField = () => (storage.get('qssetupSource') ? { source: 'baidu_agent' } : {})

export async function readSummary(fields: { order_id: string; reopen_minute?: string }) {
  const reply = await api.POSTUSERORDERDETAILS({ ...fields, ...sourceField() }, { order_data: { order: Summary } })
  return reply?.data?.order_data?.order
}
