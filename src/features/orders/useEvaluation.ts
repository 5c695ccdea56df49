import { api } from '@/common/api'
import { orArrived } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { readCard } from './entry'
import { readParties } from './parties'

export const moods = [
  { cacsi: '1', text: '不满意', icon: 'frown' },
  { cacsi: '2', text: '一般', icon: 'meh' },
  { cacsi: '3', text: '满意', icon: 'smile' },
] as const
export const praises = ['服务态度很好', '很贴心，很专业', '完美的帮我解决了问题', '很及时的回复响应', '其他']
export const flags = ['不行', '还可以', '一般', '很好']
export const ratings = { fen1: '及时服务', fen2: '服务态度', fen3: '服务能力' } as const

const PUBLIC = '0'
const ANONYMOUS = '2'

/** What somebody says of an order: to everybody, and to the service alone. */
export function useEvaluation() {
  const { query } = usePage()
  const parties = readParties()
  const leaveLater = useLeaveLater()

  return useForm({
    fields: {
      ...{ cacsi: '', labels: [] as string[], content: '', isAnonymous: false, flag: '' },
      ...{ fen1: 0, fen2: 0, fen3: 0 },
    },
    draft: `evaluation_${parties.order_id}`,
    checks: ({ content }) => [[content, 'content', '详细描述不能为空']],
    send({ labels, isAnonymous, ...fields }) {
      const label = praises.filter((praise) => labels.includes(praise)).join(' ')
      const type = isAnonymous ? ANONYMOUS : PUBLIC
      const sending = api.POSTORDERADDPINGJIA({ ...query, ...parties, ...fields, label, type })
      // Its entry in the list tells; its details don't.
      return orArrived(sending, async () => (await readCard(parties.order_id))?.service?.is_evaluate)
    },
    async onTaken() {
      showToast('评价成功!', { icon: 'success', mask: true })
      events.emit('orderChanged', { order_id: parties.order_id, change: 'evaluated' })
      await leaveLater()
    },
  })
}
