import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { lastOfBurst } from '@/common/use/lastOfBurst'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'
import { showToast } from '@/platform/messages'
import type { CallableRoom } from './terms'
import { usePlaceCall } from './usePlaceCall'

const SETTLE_MS = 500
const SAFE = '您的隐私全程保护中，请放心使用！'

/** `isOn` names the switch of the service. */
const lines = [
  {
    isOn: 'yunxin_call',
    vendor: 'netease',
    name: '网络通话1',
    icon: '/static/images/ico_call_yunxin.png',
    other: '如果网络通话1无法拨打, 可使用网络通话2',
  },
  {
    isOn: 'qiniu_call',
    vendor: 'qiniu',
    name: '网络通话2',
    icon: '/static/images/ico_call_qny.png',
    other: '如果网络通话2无法拨打, 可使用网络通话1',
  },
  { isOn: 'privacy_call', name: '专线通话' },
] as const

/** The box from which a person calls the customer service. */
export function useServiceCallBox(room: Pick<CallableRoom, 'mark_id' | 'to_userinfo' | 'callInfo'>) {
  const isOpen = ref(false)
  const isCalling = ref(false)
  const shown = computed(() => lines.filter(({ isOn }) => $user[isOn]))
  const chosen = ref<(typeof lines)[number]['isOn']>()
  const line = computed(
    () => shown.value.find(({ isOn }) => isOn === (chosen.value ?? $user.default_call)) ?? shown.value[0],
  )
  const hints = computed(() => {
    if (!line.value || !('vendor' in line.value))
      return ['为保护您的隐私安全，拨打专线电话会隐藏您的真实手机号，请放心使用！']
    return $user.yunxin_call && $user.qiniu_call ? [line.value.other, SAFE] : [SAFE]
  })

  const scope = usePageScope()
  scope.listen('tuichuToken', close)
  const placeCall = usePlaceCall(close)

  function close() {
    isOpen.value = false
  }

  function choose(place: number) {
    chosen.value = shown.value[place]?.isOn
  }

  const call = lastOfBurst(SETTLE_MS, async () => {
    if (isCalling.value || !line.value || !('vendor' in line.value)) return
    const { vendor } = line.value
    isCalling.value = true
    const { to_userinfo, mark_id } = room
    await placeCall({ vendor, partner: to_userinfo.id, mark_id, findOrder }).finally(() => {
      isCalling.value = false
    })
  })
  scope.own(call.cancel)

  /** Only what the service sells is ordered first; a listener cannot buy it. */
  async function findOrder() {
    const service_id = room.callInfo?.services_id ?? ''
    const sold = await api.POSTUSERCHATISORDERV({ service_id })
    if (sold?.code !== 1) return ''
    if ($user.isListener) return
    const client = { client_id: connectionId(), client_type: $user.message_type }
    const reply = await api.POSTORDERCREATE({ ...client, service_id, coupons_id: '' }, { order_id: 'text' })
    if (!hasSucceeded(reply)) return
    if (!reply.data.order_id) showToast('订单参数错误')
    return reply.data.order_id || undefined
  }

  return reactive({ room, isOpen, isCalling, shown, line, hints, choose, call })
}

export type ServiceCallBoxState = ReturnType<typeof useServiceCallBox>
