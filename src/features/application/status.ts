import { api } from '@/common/api'
import { type Shape, type Shaped, shape } from '@/common/api/shape'

/** What the steps are opened with: 1 listener, 2 counsellor. */
export type Kind = 1 | 2
export const LISTENER = 1
export const COUNSELLOR = 2
export const readKind = (type?: string): Kind => (Number(type) === COUNSELLOR ? COUNSELLOR : LISTENER)

/** How an application stands. Any other value has no meaning here. */
export const NONE = -1
export const IN_REVIEW = 0
export const REFUSED = 2

export const ALREADY_IN_REVIEW = '您有认证申请正在审核中，请勿重复提交'

const Statuses = shape({ listen_status: 'number', consult_status: 'number', apply_id: 'value' })
export type Statuses = Shaped<typeof Statuses>

/** How the applications stand. Undefined when the service did not answer: then nobody knows whether there is one. */
export const readStatuses = async () => (await api.POSTAPPAYSTATUSV({}, Statuses))?.data

export const isEither = ({ listen_status, consult_status }: Statuses, status: number) =>
  listen_status === status || consult_status === status

/**
 * Where a step begins: with the statuses and, once somebody has applied and not been accepted, with what they have sent,
 * whatever its kind. Nothing when either did not come.
 */
export async function readApplication<const S extends Shape>(shape: S) {
  const statuses = await readStatuses()
  if (!statuses) return
  if (!isEither(statuses, IN_REVIEW) && !isEither(statuses, REFUSED)) return { statuses }
  const reply = await api.POSTAPPAYSDETAIL({ id: statuses.apply_id }, shape)
  return reply?.data && { statuses, sent: reply.data }
}
