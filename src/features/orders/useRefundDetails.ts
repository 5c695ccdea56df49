import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { readParties } from './parties'

const Refund = shape({
  money: 'text',
  end_type_text: 'text',
  /** Where the money goes. */
  staus_text: 'text',
  time: 'text',
  /** 1 agreed, 2 refused, anything else: not decided yet. */
  type: 'number',
  why_content: 'text',
})

export interface Step {
  title: string
  text: string
  time?: string
  mark: 'done' | 'refused' | 'pending'
}

const decisions: Record<number, (reason: string) => Pick<Step, 'text' | 'mark'>> = {
  1: () => ({ text: '处理结果: 同意退款', mark: 'done' }),
  2: (reason) => ({ text: `拒绝退款: ${reason}`, mark: 'refused' }),
}
const undecided = { text: '我们将尽快处理您的退款申请，请耐心等待', mark: 'pending' } as const

/** How far an asked refund has come. */
export function useRefundDetails() {
  const parties = readParties()
  const refund = shallowRef<Shaped<typeof Refund>>()

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTORDERREFUNDDETAIL(parties, Refund)
      refund.value = reply?.data ?? refund.value
      return reply?.data
    },
    { needsLogin: true },
  )

  const steps = computed((): Step[] => {
    const { time, type = 0, why_content = '' } = refund.value ?? {}
    return [
      { title: '您已申请退款', text: '已将退款申请提交至客服', time, mark: 'done' },
      { title: '审核中', text: '客服已介入审核', time, mark: 'done' },
      { title: '预计1到2个工作日内完成审核', ...(decisions[type]?.(why_content) ?? undecided) },
    ]
  })

  return reactive({ state, load, refund, steps })
}
