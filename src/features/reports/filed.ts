import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { tidyContact } from './contact'
import { Report, Review } from './record'

const Filed = shape({
  description: 'text',
  images: 'text',
  chat_ids: 'text',
  issue_type_id: 'number!',
  contact: 'text',
  contact_type: 'count',
})

type Filing = Pick<Report, 'reported_uid' | 'content_id' | 'description' | 'chat_ids' | 'images'>

/** Whom and what a report is about, and what proves it. */
const caseOf = ({ reported_uid, content_id, chat_ids, images }: Filing) =>
  [reported_uid, content_id, chat_ids, ...split(images).map(setBaseImage)].join()

/** Whether a report has arrived though its answer was lost. The same words may be about another person, or new proof. */
export async function hasFiled(report: Filing, issue?: string) {
  const fields = { page: 1, limit: 20, review_status: Review.Pending }
  const listed = await api.POSTREPORTGETPAGELIST(fields, { list: [Report] })
  for (const one of listed?.data?.list ?? []) {
    if (one.issue !== issue || one.description.trim() !== report.description.trim()) continue
    const { order_id } = one
    const reply = await api.POSTREPORTGETPADETAILS({ order_id }, { data: Report })
    const found = reply?.data?.data
    if (found && caseOf(found) === caseOf(report)) return true
  }
  return false
}

/** Nothing when it did not come: saving would replace what the service holds. */
export async function readFiled(order_id: string) {
  const reply = await api.POSTREPORTGETPADETAILS({ order_id }, { data: Filed })
  const filed = reply?.data?.data
  if (!filed) return
  const { images, chat_ids, contact, contact_type, ...rest } = filed
  const ids = split(chat_ids).map(Number)
  return {
    ...rest,
    pictures: split(images),
    chat_ids: ids,
    show_records: ids.length > 0,
    contact: tidyContact(contact),
    contact_type: contact_type || 1,
  }
}

const split = (list: string) => list.split(',').filter(Boolean)
